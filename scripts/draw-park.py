#!/usr/bin/env python3
"""Draws the ball park, and its crowd once more as it cheers: Resources/Game/Images/*.svg. Change a line, run it, look.

All is measured from home plate, as the actors' places are: x to the right, y into the field, and how high it is. The
drawings go on far beyond the game's own surface, so that every window is filled."""
import math, pathlib, random

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "Resources/Game/Images"
chance = random.Random(5)

# The camera, as Src/Actors.cpp has it.
MIDDLE, HORIZON, BEHIND, HEIGHT, LENS = 320, 115, 100, 62.5, 500

def scale(y):
    return LENS / (BEHIND + y)

def at(x, y, high=0):
    return MIDDLE + x * scale(y), HORIZON + (HEIGHT - high) * scale(y)

def path(points, closed=True):
    return "M" + "L".join(f"{x:.1f},{y:.1f}" for x, y in points) + ("Z" if closed else "")

def shape(points, fill, more=""):
    return f'<path d="{path(points)}" fill="{fill}"{more}/>'

def line(points, color, width, more=""):
    return f'<path d="{path(points, False)}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linejoin="round"{more}/>'

def circle(x, y, radius, turn=range(0, 360, 6), nearest=-70):
    points = [(x + radius * math.sin(math.radians(a)), y + radius * math.cos(math.radians(a))) for a in turn]
    return [at(px, max(py, nearest)) for px, py in points]

WALL = range(-104, 105, 2)  # degrees, seen from home plate

def wall(angle, behind=0):
    """Where the fence stands, and what is so far behind it."""
    side = abs(angle)
    far = 330 - 40 * (side / 45) ** 2 if side < 45 else 290 - 112 * math.sin(math.radians((side - 45) * 1.5))
    return (far + behind) * math.sin(math.radians(angle)), max(-72, (far + behind) * math.cos(math.radians(angle)))

def along_wall(behind=0, high=0):
    return [at(*wall(angle, behind), high) for angle in WALL]

def save(name, top, bottom, parts):
    text = f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="-1700 {top} 4040 {bottom - top}" width="4040" height="{bottom - top}">\n'
    (FOLDER / f"{name}.svg").write_text(text + "\n".join(parts) + "\n</svg>\n")

# --- The park ---

def stars():
    dots = []
    for _ in range(420):
        x, y = chance.uniform(-1700, 2340), -700 + 800 * chance.random() ** 0.6
        dots.append(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{chance.choice((.6, .8, 1.2))}" fill-opacity="{chance.choice((.35, .6, 1))}"/>')
    return f'<g fill="#fff">{"".join(dots)}</g>'

def town():
    """Roofs, trees and the old mill, against the last light."""
    parts = []
    x = -1700
    while x < 2340:
        width, high = chance.randint(34, 80), chance.randint(14, 46)
        if chance.random() < 0.45:
            parts.append(f'<ellipse cx="{x}" cy="{112 - high / 2}" rx="{width * .6:.0f}" ry="{high * .8:.0f}" fill="#1c2150"/>')
        else:
            parts.append(f'<path d="M{x},130v-{high + 14}l{width / 2},-{width // 4}l{width / 2},{width // 4}v{high + 14}Z" fill="#171b45"/>')
            for _ in range(chance.randint(0, 2)):
                parts.append(f'<rect x="{x + chance.randint(6, width - 10)}" y="{112 - chance.randint(2, high)}" width="5" height="7" fill="#ffd98a" fill-opacity=".8"/>')
        x += int(width * 0.8)
    sails = "".join(f'<path d="M0,0L4,-6L4,-52L-8,-52L-8,-8Z" transform="rotate({angle})" fill="#2b3170" stroke="#454d96" stroke-width="1.5"/>' for angle in (20, 110, 200, 290))
    parts.append(f'<g transform="translate(548 52)"><path d="M-13,0L-20,80H20L13,0L0,-12Z" fill="#141840"/><rect x="-4" y="20" width="8" height="11" fill="#ffd98a"/>{sails}<circle r="4" fill="#454d96"/></g>')
    return parts

def tower(x, foot, high):
    lamps = "".join(f'<circle cx="{-26 + 13 * (i % 5)}" cy="{-10 + 11 * (i // 5)}" r="4.6"/>' for i in range(15))
    return (f'<g transform="translate({x} {foot - high})"><path d="M-4,18L-8,{high}M4,18L8,{high}M-5,50L7,82M5,50L-7,82" stroke="#3a4478" stroke-width="3" fill="none"/>'
            f'<rect x="-36" y="-20" width="72" height="42" rx="5" fill="#232c5e" stroke="#46508f" stroke-width="2"/><g fill="#fffbe0">{lamps}</g><circle r="150" fill="url(#glow)"/></g>')

def grass():
    parts = ['<rect x="-1700" y="150" width="4040" height="2000" fill="url(#grass)"/>']
    # Mown to and fro, round by round.
    for i, far in enumerate(range(322, 20, -26)):
        if i % 2 == 0:
            ring = circle(0, 0, far, range(-100, 101, 4)) + circle(0, 0, far - 26, range(100, -101, -4))
            parts.append(shape(ring, "#fff", ' fill-opacity=".055"'))
    return parts

def field():
    base = 78
    first, second, third, home = (72, base), (0, 2 * base), (-72, base), (0, 0)
    parts = [shape(along_wall(-18) + along_wall()[::-1], "url(#dirt)")]
    parts += grass_lines()
    # The infield: earth around grass.
    parts.append(shape([at(-14, -6)] + circle(0, 76, 108, range(-96, 97, 4)) + [at(14, -6)], "url(#dirt)"))
    inner = [(0, 14), (58, base), (0, 2 * base - 15), (-58, base)]
    parts.append(shape([at(*p) for p in inner], "url(#grass)", ' stroke="#2c8a48" stroke-width="5" stroke-linejoin="round"'))
    for i in range(-48, 49, 16):  # mown in stripes
        reach = 58 - abs(i) - 4
        if (i // 16) % 2 == 0:
            parts.append(shape([at(i - 7, base - reach), at(i + 7, base - reach), at(i + 7, base + reach), at(i - 7, base + reach)], "#fff", ' fill-opacity=".05"'))
    parts.append(shape(circle(0, -2, 27), "url(#dirt)"))
    parts.append(shape(circle(0, 70, 13), "#a5683c") + shape(circle(0, 71.5, 11), "#d29a66"))
    parts.append(shape([at(-4, 71), at(4, 71), at(4, 72.4), at(-4, 72.4)], "#fff"))
    for far in (295,):
        for side in (-1, 1):
            parts.append(line([at(side * 8, 8), at(side * far * 0.68, far * 0.735)], "#f6f4ea", 2.6, ' stroke-opacity=".9"'))
    for side in (-1, 1):  # where the batters stand
        box = [(side * 7, -9), (side * 22, -9), (side * 22, 12), (side * 7, 12), (side * 7, -9)]
        parts.append(line([at(*p) for p in box], "#f6f4ea", 2.4, ' stroke-opacity=".85"'))
    for x, y in (first, second, third):
        bag = [(x - 4, y - 3), (x + 4, y - 3), (x + 4, y + 4), (x - 4, y + 4)]
        parts.append(shape([at(px + .6, py - 1.4) for px, py in bag], "#000", ' fill-opacity=".25"'))
        parts.append(shape([at(px, py, 1.2) for px, py in bag], "#fff"))
    parts.append(shape([at(-4.4, 4), at(4.4, 4), at(4.4, 0), at(0, -4.4), at(-4.4, 0)], "#fff"))
    return parts

def grass_lines():
    blades = []
    for _ in range(260):
        x, y = chance.uniform(-420, 420), chance.uniform(-40, 300)
        px, py = at(x, y)
        blades.append(f"M{px:.0f},{py:.0f}l{scale(y):.1f},-{1.4 * scale(y):.1f}")
    return [f'<path d="{"".join(blades)}" stroke="#b8e08a" stroke-width="1" stroke-opacity=".16" fill="none"/>']

def stands():
    rows = [shape(along_wall(0, 8) + along_wall(96, 86)[::-1], "#1b2250")]
    for row in range(10):
        rows.append(line(along_wall(4 + 9 * row, 9 + 7.4 * row), "#2d3672", 2))
    # The rail at the top, with its bunting.
    rows.append(line(along_wall(96, 86), "#6673b8", 3))
    flags = []
    for angle in range(-96, 97, 3):
        x, y = wall(angle, 96)
        px, py = at(x, y, 86)
        s = scale(y)
        color = ("#e8584f", "#f2c84b", "#f4f0e4")[angle // 3 % 3]
        flags.append(f'<path d="M{px - 5 * s:.1f},{py:.1f}h{10 * s:.1f}l{-5 * s:.1f},{8 * s:.1f}Z" fill="{color}"/>')
    return rows + flags

def fence():
    parts = [shape(along_wall(0, 0) + along_wall(0, 17)[::-1], "url(#fence)")]
    posts = "".join(path([at(*wall(a), 0), at(*wall(a), 17)], False) for a in range(-102, 103, 6))
    parts.append(f'<path d="{posts}" stroke="#0d3b31" stroke-width="2" fill="none"/>')
    parts.append(line(along_wall(0, 17), "#f2c84b", 4))
    for side in (-1, 1):  # where fair ends
        x, y = wall(side * 42.7)
        parts.append(line([at(x, y), at(x, y, 74)], "#f2c84b", 3.4))
    return parts

DEFINITIONS = """<defs>
<linearGradient id="sky" gradientUnits="userSpaceOnUse" x1="0" y1="-420" x2="0" y2="130"><stop offset="0" stop-color="#070b2a"/><stop offset=".55" stop-color="#1a2160"/><stop offset=".85" stop-color="#4a3f8c"/><stop offset="1" stop-color="#b0608c"/></linearGradient>
<linearGradient id="grass" gradientUnits="userSpaceOnUse" x1="0" y1="170" x2="0" y2="520"><stop offset="0" stop-color="#1f7a45"/><stop offset="1" stop-color="#35a055"/></linearGradient>
<linearGradient id="dirt" gradientUnits="userSpaceOnUse" x1="0" y1="170" x2="0" y2="500"><stop offset="0" stop-color="#a8683f"/><stop offset="1" stop-color="#d89c66"/></linearGradient>
<linearGradient id="fence" gradientUnits="userSpaceOnUse" x1="0" y1="160" x2="0" y2="420"><stop offset="0" stop-color="#165a48"/><stop offset="1" stop-color="#1f7560"/></linearGradient>
<radialGradient id="glow"><stop offset="0" stop-color="#fff3c0" stop-opacity=".6"/><stop offset=".3" stop-color="#fff3c0" stop-opacity=".18"/><stop offset="1" stop-color="#fff3c0" stop-opacity="0"/></radialGradient>
<radialGradient id="light" gradientUnits="userSpaceOnUse" cx="320" cy="300" r="900" gradientTransform="translate(0 120) scale(1 .6)"><stop offset="0" stop-color="#fdffd8" stop-opacity=".2"/><stop offset=".45" stop-color="#fdffd8" stop-opacity=".05"/><stop offset="1" stop-color="#050c26" stop-opacity=".55"/></radialGradient>
</defs>"""

# --- The crowd ---

SHIRTS = ("#d9534f", "#4a7fd0", "#e8b84a", "#5cab72", "#e9e4d6", "#8a63b8", "#e08a4a")
SKINS = ("#f3c9a4", "#e0a67c", "#b87a52", "#7d4f36")
HAIR = ("#2b1d18", "#5b3a22", "#c99a4a", "#c23b46", "#2f5ea8")
DUSK = (38, 40, 96)

def at_dusk(color, part):
    """The light is on the players; who sits further up sits in the dark."""
    mixed = [round(int(color[i:i + 2], 16) * (1 - part) + dusk * part) for i, dusk in zip((1, 3, 5), DUSK)]
    return "#" + "".join(f"{channel:02x}" for channel in mixed)

def crowd(people, cheering):
    """Dots and strokes, gathered by colour and size, so that a thousand people are a small file."""
    strokes = {}
    def add(layer, color, width, start, by=(0, 0.01)):
        strokes.setdefault((layer, color, round(width * 2) / 2), []).append(f"M{start[0]:.1f},{start[1]:.1f}l{by[0]:.1f},{by[1]:.2f}")
    for row, x, y, s, shirt, skin, hair in people:
        layer = (20 - row) * 3
        shirt, skin, hair = (at_dusk(color, 0.16 + 0.035 * row) for color in (shirt, skin, hair))
        if cheering:
            y -= 1.5 * s
            for side in (-1, 1):
                add(layer, skin, 1.5 * s, (x + side * 2.6 * s, y + 0.5 * s), (side * 1.7 * s, -7 * s))
        add(layer, shirt, 6.4 * s, (x, y + 1.8 * s), (0, 3 * s))
        add(layer + 1, hair, 5 * s, (x, y - 3.9 * s))
        add(layer + 2, skin, 4.3 * s, (x, y - 3 * s))
    return [f'<path d="{"".join(d)}" stroke="{color}" stroke-width="{width}"/>' for (_, color, width), d in sorted(strokes.items(), key=lambda entry: entry[0][0])]

people = []
for row in range(10):
    angle = -100.0
    while angle < 100:
        x, y = wall(angle, 8 + 9 * row)
        if chance.random() < 0.9:
            px, py = at(x, y, 16 + 7.4 * row)
            people.append((row, px, py, scale(y), chance.choice(SHIRTS), chance.choice(SKINS), chance.choice(HAIR)))
        angle += math.degrees((8.4 + chance.random()) / math.hypot(x, y))

people = [person for person in people if -1000 < person[1] < 1640]
start = '<g fill="none" stroke-linecap="round">'
SITTING = [start, *crowd(people, False), "</g>"]
for half in (0, 1):
    save(f"crowd_cheers_{half + 1}", 60, 340, [start, *crowd(people[half::2], True), "</g>"])

save("ball_park", -1700, 2180, [
    DEFINITIONS, '<rect x="-1700" y="-1700" width="4040" height="3880" fill="url(#sky)"/>', stars(),
    '<path d="M118,-6a19,19 0 1 0 24,24a16,16 0 0 1 -24,-24Z" fill="#f9f1cf"/>',
    *town(), *grass(), *stands(), *[tower(x, foot, 128) for x, foot in ((-330, 150), (58, 128), (600, 128), (970, 150))],
    *fence(), *SITTING, *field(), '<rect x="-1700" y="-1700" width="4040" height="3880" fill="url(#light)"/>'])
