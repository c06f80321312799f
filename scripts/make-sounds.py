#!/usr/bin/env python3
"""Makes the game's sounds: Resources/Game/Sounds/*.wav. Change a line, run it, listen."""
import math, pathlib, random, struct, wave

RATE = 22050
FOLDER = pathlib.Path(__file__).resolve().parent.parent / "Resources/Game/Sounds"
noise = random.Random(9)

def sound(seconds, at):
    return [at(i / RATE) for i in range(int(seconds * RATE))]

def smooth(samples, width):
    """Takes the sharpness out of noise."""
    total, result = 0.0, []
    for i, sample in enumerate(samples):
        total += sample - (samples[i - width] if i >= width else 0)
        result.append(total / width)
    return result

def save(name, samples, loudness):
    peak = max(map(abs, samples))
    FOLDER.mkdir(exist_ok=True)
    with wave.open(str(FOLDER / f"{name}.wav"), "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(b"".join(struct.pack("<h", int(32767 * loudness * s / peak)) for s in samples))

def mixed(*layers):
    """Sounds that are heard together, each from its own second on."""
    result = [0.0] * max(int(start * RATE) + len(samples) for start, samples in layers)
    for start, samples in layers:
        for i, sample in enumerate(samples, int(start * RATE)):
            result[i] += sample
    return result

# Wood: a crack, and how it rings.
save("bat", mixed(
    (0, sound(0.03, lambda t: 1.6 * math.exp(-t * 260) * noise.uniform(-1, 1))),
    (0, sound(0.2, lambda t: math.exp(-t * 34) * (math.sin(2 * math.pi * 880 * t) + 0.7 * math.sin(2 * math.pi * 1510 * t)
                                                + 0.4 * math.sin(2 * math.pi * 2290 * t))))), 0.85)

# Air that the bat cuts.
save("swing", smooth(sound(0.26, lambda t: math.sin(math.pi * t / 0.26) ** 3 * noise.uniform(-1, 1)), 5), 0.32)

# Leather: a dull thump.
save("mitt", smooth(sound(0.16, lambda t: math.exp(-t * 38) * (noise.uniform(-1, 1) + math.sin(2 * math.pi * 150 * t))), 9), 0.7)

# --- The crowd ---

def voices(count, seconds, low, high, loudness):
    """People who call out, each when and as high as they like."""
    def voice():
        pitch, length, glide = noise.uniform(low, high), noise.uniform(0.5, 1.1), noise.uniform(-0.2, 0.25)
        def at(t):
            wave = 2 * math.pi * pitch * (t + glide * t * t / 2)
            vowel = math.sin(wave) + 0.6 * math.sin(2 * wave) + 0.5 * math.sin(3 * wave) + 0.2 * math.sin(5 * wave)
            return loudness * math.sin(math.pi * t / length) * vowel
        return noise.uniform(0, max(0.1, seconds - length)) ** 1.1, sound(length, at)
    return [voice() for _ in range(count)]

def claps(count, seconds):
    clap = lambda: smooth(sound(0.03, lambda t: math.exp(-t * 190) * noise.uniform(-1, 1)), 3)
    return [(noise.uniform(0.1, seconds), clap()) for _ in range(count)]

def swell(seconds, rise, width):
    """Many voices that can't be told apart."""
    return smooth(sound(seconds, lambda t: min(1, t / rise) * min(1, (seconds - t) / (seconds * 0.7)) * noise.uniform(-1, 1)), width)

# A good play, and the best one.
save("crowd", mixed((0, swell(2.2, 0.2, 7)), *voices(14, 1.6, 250, 520, 0.05), *claps(90, 2.0)), 0.42)
save("cheer", mixed((0, swell(5.2, 0.35, 6)), *voices(60, 4.6, 260, 680, 0.055), *claps(420, 5.0)), 0.62)
# What might have been.
save("groan", mixed((0, swell(1.4, 0.15, 12)), *voices(16, 1.2, 130, 230, 0.05)), 0.3)

# An evening's talk. Its end runs into its beginning.
def murmur(seconds, joint=0.5):
    talk = mixed((0, [3 * s for s in smooth(sound(seconds + joint, lambda t: (0.8 + 0.2 * math.sin(2 * math.pi * t / 2.9)) * noise.uniform(-1, 1)), 24)]),
                 *voices(70, seconds + joint, 110, 260, 0.012))
    length, fade = int(seconds * RATE), int(joint * RATE)
    return [talk[i] * min(1, i / fade) + (talk[length + i] * (1 - i / fade) if i < fade else 0) for i in range(length)]
save("murmur", murmur(6), 0.11)

# The evening's tune: note and length in eighths.
TUNE = [("G4", 1), ("C5", 1), ("E5", 2), ("D5", 1), ("C5", 1), ("A4", 2), ("G4", 1), ("A4", 1), ("C5", 2), ("D5", 4),
        ("G4", 1), ("C5", 1), ("E5", 2), ("G5", 1), ("E5", 1), ("D5", 2), ("C5", 1), ("D5", 1), ("A4", 2), ("C5", 5)]
STEPS = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}

def pitch(note):
    return 440 * 2 ** ((STEPS[note[0]] + 12 * (int(note[1]) - 4)) / 12)

melody = []
for note, eighths in TUNE:
    frequency = pitch(note)
    melody += sound(eighths * 0.17, lambda t: min(1, t * 80) * math.exp(-t * 3.2) * sum(
        math.sin(2 * math.pi * frequency * part * t) / part ** 2 for part in (1, 2, 3, 4)))
save("tune", melody, 0.35)
