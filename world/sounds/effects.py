"""The short sounds, each a few lines of notes, sweeps and breaths of noise."""
import math
import random

from synth import RATE, drum, lay, pitch, tone


def sound(seconds, *parts):
    """Parts are (samples, start in seconds, volume)."""
    track = [0.0] * int(RATE * seconds)
    for samples, at, volume in parts:
        place = int(at * RATE)
        lay(track, samples[: len(track) - place], place, float(volume) or 0.001)
    end = min(len(track), int(RATE * 0.02))
    for i in range(end):
        track[-1 - i] *= i / end
    return track


def notes(names, gap=0.07, voice="box", long=0.5, volume=0.6):
    return [(tone(voice, pitch(name), long), i * gap, volume) for i, name in enumerate(names.split())]


def sweep(start, end, seconds, fall=5.0, bend=1.0, buzz=0.0):
    out, phase = [], 0.0
    for i in range(int(RATE * seconds)):
        t = i / (RATE * seconds)
        phase += math.tau * (start + (end - start) * t**bend) / RATE
        value = math.sin(phase) + buzz * math.sin(2 * phase) + buzz * 0.6 * math.sin(3 * phase)
        out.append(value * math.exp(-fall * t) * min(1, i / 60, 4 * (1 - t)))
    return out


def breath(seconds, start, end, fall=4.0, rise=0.05, seed=1):
    """Noise whose brightness moves from start to end (0 dull, 1 bright)."""
    dice, low, out, count = random.Random(seed), 0.0, [], int(RATE * seconds)
    for i in range(count):
        t = i / count
        keep = 1 - (start + (end - start) * t) ** 2
        low = low * keep + dice.uniform(-1, 1) * (1 - keep)
        out.append(low * min(1, t / rise, 3 * (1 - t)) * math.exp(-fall * max(0, t - rise)) * (1 + 2 * keep))
    return out


def crackle(seconds, many, seed=2):
    dice, out = random.Random(seed), [0.0] * int(RATE * seconds)
    for _ in range(many):
        at, loud = dice.randrange(len(out) - 60), dice.uniform(0.2, 1)
        for i in range(50):
            out[at + i] += dice.uniform(-1, 1) * loud * math.exp(-i / 12)
    return out


def strike(low=150, bright=0.7, seed=3):
    return [(breath(0.16, bright, 0.2, 7, 0.01, seed), 0, 0.8), (sweep(low, low * 0.4, 0.2, 6), 0, 0.9)]


def hard(track, drive=3.5):
    """Bends the highest peaks, so that the rest of a blow can be louder."""
    top = max(map(abs, track))
    return [math.tanh(drive * s / top) for s in track]


def steps(times, low=120):
    return [(sweep(low, low * 0.5, 0.07, 4), t, 0.6) for t in times] + [(breath(0.05, 0.5, 0.2, 5, 0.02, i), t, 0.4) for i, t in enumerate(times)]


LOUDER = {"SE106": 1.7}  # the thud in each blow: too short and deep to be heard otherwise
EFFECTS = {
    "SE001": lambda: sound(0.16, (sweep(900, 620, 0.05, 4), 0, 0.5), (tone("box", pitch("E6"), 0.1), 0.01, 0.35)),
    "SE002": lambda: sound(0.4, *notes("C6 G6", 0.07, long=0.3)),
    "SE003": lambda: sound(0.34, *notes("G5 C5", 0.07, "harp", 0.25)),
    "SE004": lambda: sound(0.3, (breath(0.28, 0.15, 0.6, 3, 0.4), 0, 0.7), (tone("box", pitch("A5"), 0.15), 0.1, 0.2)),
    "SE005": lambda: sound(0.22, *notes("E6 A6", 0.04, long=0.15, volume=0.4)),
    "SE006": lambda: sound(0.5, *notes("B6 E7", 0.06, long=0.4, volume=0.5), *notes("B6 E7", 0.06, long=0.4, volume=0.2)[1:]),
    "SE007": lambda: sound(0.07, (sweep(1300, 1100, 0.05, 5), 0, 0.4)),
    "SE008": lambda: sound(1.2, *notes("C6 E6 G6 C7 E7 G7", 0.07, long=0.7, volume=0.45), (breath(0.8, 0.9, 0.7, 3, 0.3), 0.1, 0.08)),
    "SE009": lambda: sound(0.6, (sweep(420, 900, 0.09, 3), 0, 0.5), *[(s, t + 0.08, v) for s, t, v in notes("G6 C7", 0.08, long=0.4, volume=0.5)]),
    "SE101": lambda: sound(0.4, (breath(0.2, 0.35, 0.95, 5, 0.3), 0, 0.9), (tone("box", 2900, 0.2), 0.1, 0.16), (tone("box", 3710, 0.2), 0.1, 0.1)),
    "SE102": lambda: hard(sound(0.5, (breath(0.2, 0.2, 0.6, 4, 0.5), 0, 0.8), *[(s, 0.16, v) for s, _, v in strike(110, 0.6)])),
    "SE103": lambda: sound(0.32, (breath(0.12, 0.7, 1, 6, 0.2), 0, 0.8), (sweep(1500, 500, 0.12, 6), 0.06, 0.35)),
    "SE104": lambda: sound(0.5, (tone("harp", 196, 0.25), 0, 0.7), (sweep(300, 190, 0.08, 3, 1, 0.4), 0, 0.4), (breath(0.3, 0.8, 0.3, 4, 0.1), 0.06, 0.5)),
    "SE105": lambda: sound(0.9, (sweep(300, 1400, 0.5, 2.4, 1.6), 0, 0.35), *notes("E6 B6 E7 B7", 0.09, long=0.5, volume=0.3)),
    "SE106": lambda: hard(sound(0.3, *strike(170, 0.75, 5))),
    "SE107": lambda: sound(0.9, (sweep(520, 90, 0.7, 2.6, 0.6, 0.3), 0, 0.5), (breath(0.7, 0.5, 0.1, 3, 0.05), 0.08, 0.5)),
    "SE108": lambda: sound(1.1, (breath(1.0, 0.2, 0.55, 2.6, 0.2, 8), 0, 0.9), (crackle(1.0, 44), 0, 0.5), (sweep(140, 60, 0.6, 3), 0, 0.5)),
    "SE109": lambda: sound(1.0, *notes("E7 B7 G7 D7 B6", 0.06, long=0.5, volume=0.35), (crackle(0.7, 26, 6), 0.1, 0.4), (breath(0.6, 0.9, 0.6, 4), 0, 0.25)),
    "SE110": lambda: sound(1.0, (breath(0.9, 0.5, 0.35, 2.4, 0.35, 4), 0, 0.7), *notes("G5 B5 D6 G6", 0.1, "harp", 0.5, 0.4)),
    "SE111": lambda: sound(1.2, (sweep(70, 44, 1.1, 1.8, 1, 0.7), 0, 0.6), (sweep(311, 220, 1, 2.4, 1, 0.5), 0, 0.3), (sweep(933, 620, 0.9, 2.6, 1, 0.6), 0, 0.3), (breath(1, 0.2, 0.4, 2, 0.5), 0, 0.7)),
    "SE112": lambda: sound(1.3, *notes("C6 G6 C7 E7 G7 C8", 0.055, long=0.9, volume=0.34), (tone("pad", pitch("C5"), 0.5), 0, 0.5), (tone("pad", pitch("G5"), 0.5), 0, 0.4)),
    "SE113": lambda: sound(0.4, (tone("box", 1480, 0.2), 0, 0.5), (tone("box", 2110, 0.2), 0, 0.4), (breath(0.08, 0.9, 0.6, 6, 0.01), 0, 0.6), (sweep(240, 150, 0.12, 5), 0, 0.5)),
    "SE114": lambda: sound(0.3, (breath(0.26, 0.3, 0.75, 3, 0.45, 9), 0, 0.8)),
    "SE115": lambda: sound(0.7, (breath(0.6, 0.25, 0.5, 3, 0.1, 3), 0, 0.9), (crackle(0.6, 22, 9), 0, 0.5)),
    "SE116": lambda: sound(0.8, *[(sweep(380 + 90 * i, 760 + 150 * i, 0.09, 3), 0.07 * i, 0.4) for i in range(6)], (breath(0.7, 0.3, 0.55, 3, 0.2, 7), 0, 0.5)),
    "SE117": lambda: sound(1.0, (breath(0.95, 0.15, 0.5, 1.8, 0.5, 5), 0, 0.9), (sweep(500, 820, 0.9, 2), 0, 0.06)),
    "SE118": lambda: sound(0.5, *steps((0, 0.16, 0.32), 150)),
    "SE119": lambda: sound(0.7, *[(breath(0.18, 0.15, 0.45, 3, 0.4, i), 0.2 * i, 0.8) for i in range(3)]),
    "SE120": lambda: sound(0.7, *steps((0, 0.1, 0.2, 0.4, 0.5, 0.6), 210)),
    "SE121": lambda: sound(0.9, (sweep(95, 62, 0.8, 1.6, 1, 0.9), 0, 0.8), (breath(0.8, 0.12, 0.2, 1.6, 0.2), 0, 0.7)),
    "SE122": lambda: sound(1.6, *notes("G5 C6 E6 G6 C7", 0.08, long=0.9, volume=0.4), *[(tone("brass", pitch(n), 0.7), 0.4, 0.3) for n in ("C5", "E5", "G5", "C6")]),
    "SE123": lambda: sound(1.3, (tone("box", 1480, 0.6), 0, 0.3), (tone("box", 2220, 0.6), 0, 0.25), *[(s, t + 0.14, v) for s, t, v in notes("D6 A6 D7", 0.08, long=0.8, volume=0.4)]),
    "SE124": lambda: sound(0.8, (drum("tom"), 0, 0.7), (drum("tom"), 0.14, 0.8), (tone("brass", pitch("G4"), 0.35), 0.14, 0.4), (tone("brass", pitch("D5"), 0.35), 0.14, 0.35)),
    "SE125": lambda: hard(sound(0.5, *strike(110, 0.8), *[(tone("brass", pitch(n), 0.3), 0, 0.4) for n in ("E5", "B5")], (tone("box", pitch("E7"), 0.3), 0.02, 0.3))),
    "SE126": lambda: sound(2.2, (sweep(130, 520, 1.1, 0.6, 2), 0, 0.25), (breath(1.2, 0.1, 0.7, 0.5, 0.9), 0, 0.4), *[(s, t + 1.05, v) for s, t, v in notes("C6 E6 G6 B6 C7 G7", 0.06, long=0.9, volume=0.4)]),
    "SE127": lambda: sound(1.1, *notes("F5 A5 C6 F6 A6", 0.09, "harp", 0.7, 0.5), (tone("pad", pitch("F5"), 0.5), 0, 0.4), (breath(0.8, 0.7, 0.9, 2, 0.4), 0.1, 0.06)),
    "SE128": lambda: sound(2.0, *notes("E5 G5 C6 E6 G6 C7 E7", 0.075, long=1.0, volume=0.4), *[(tone("brass", pitch(n), 0.9), 0.55, 0.3) for n in ("C5", "G5", "C6", "E6")], (breath(1.2, 0.9, 0.8, 2, 0.3), 0.5, 0.1)),
}
