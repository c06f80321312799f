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

# A short, hollow crack.
save("bat", sound(0.14, lambda t: math.exp(-t * 45) * (math.sin(2 * math.pi * 980 * t) + 0.6 * math.sin(2 * math.pi * 1730 * t)
                                                   + 0.8 * noise.uniform(-1, 1) * math.exp(-t * 160))), 0.8)

# Leather: a dull thump.
save("mitt", smooth(sound(0.16, lambda t: math.exp(-t * 38) * (noise.uniform(-1, 1) + math.sin(2 * math.pi * 150 * t))), 9), 0.7)

# Many voices that swell and fade.
def swell(t):
    return min(1, t / 0.25) * math.exp(-max(0, t - 0.5) * 1.9) * (0.8 + 0.2 * math.sin(2 * math.pi * 5 * t))
save("crowd", smooth(sound(2.2, lambda t: swell(t) * noise.uniform(-1, 1)), 7), 0.45)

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
