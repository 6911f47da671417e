"""A small synthesiser: notes, noises and voices as lists of samples, and the files made of them."""
import array
import functools
import math
import operator
import random
import shutil
import subprocess
import wave

RATE = 22050
NAMES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(name):
    """Hertz of a note such as "F#5" or "Bb3"."""
    step = NAMES[name[0]] + (name[1:2] == "#") - (name[1:2] == "b")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


# partials (times the base frequency, loudness), attack, how fast it dies away (0: it holds), release
VOICES = {
    "harp": (((1, 1), (2, 0.4), (3, 0.16), (4, 0.06)), 0.004, 3.2, 0.08),
    "box": (((1, 1), (2, 0.12), (3.99, 0.3), (6.8, 0.06)), 0.002, 2.6, 0.2),
    "flute": (((1, 1), (2, 0.22), (3, 0.06)), 0.05, 0, 0.09),
    "pad": (((1, 0.6), (1.004, 0.6), (2, 0.2), (3.01, 0.08)), 0.35, 0, 0.5),
    "strings": (((1, 1), (1.005, 0.7), (2, 0.45), (3, 0.26), (4, 0.14), (5, 0.08)), 0.06, 0.5, 0.12),
    "brass": (((1, 1), (2, 0.7), (3, 0.5), (4, 0.3), (5, 0.16), (6, 0.08)), 0.035, 0.6, 0.07),
    "bass": (((1, 1), (2, 0.35), (3, 0.16), (6, 0.12), (9, 0.1), (12, 0.05)), 0.008, 1.6, 0.05),  # the high ones for phones
}


@functools.lru_cache(None)
def vibrato(count):
    """Grows after the note has begun."""
    return [min(1, i / RATE / 0.4) * math.sin(math.tau * 5.2 * i / RATE) for i in range(count)]


@functools.lru_cache(None)
def wind(count):
    dice, low, out = random.Random(1), 0.0, []
    for _ in range(count):
        low += 0.3 * (dice.uniform(-1, 1) - low)
        out.append(low)
    return out


@functools.lru_cache(None)
def tone(voice, hertz, seconds, volume=1.0):
    """One note; the same notes of a piece are made once."""
    partials, attack, decay, release = VOICES[voice]
    count = int(RATE * (seconds + release))
    out = [0.0] * count
    total = sum(loud for _, loud in partials)
    for times, loud in partials:
        if hertz * times > RATE * 0.45:
            continue
        step, level = math.tau * hertz * times / RATE, volume * loud / total
        sway = [0.5 * times * s for s in vibrato(count)] if voice == "flute" else None
        fall = math.exp(-decay * (1 + 0.5 * (times - 1)) * max(0.5, hertz / 440) / RATE) if decay else 1.0
        sin = math.sin
        wave_ = [sin(step * i + sway[i]) for i in range(count)] if sway else [sin(step * i) for i in range(count)]
        if fall < 1:
            for i in range(count):
                out[i] += wave_[i] * level
                level *= fall
        else:
            out = list(map(operator.add, out, [w * level for w in wave_]))
    if voice == "flute":
        out = list(map(operator.add, out, [w * volume * 0.05 for w in wind(count)]))
    rise, end = max(1, int(attack * RATE)), max(1, int(release * RATE))
    for i in range(min(rise, count)):
        out[i] *= i / rise
    for i in range(min(end, count)):
        out[count - 1 - i] *= i / end
    return tuple(out)


@functools.lru_cache(None)
def drum(kind):
    dice = random.Random(kind)
    if kind == "kick":
        phase, out = 0.0, []
        for i in range(int(RATE * 0.22)):
            t = i / RATE
            phase += math.tau * (48 + 110 * math.exp(-t * 38)) / RATE
            out.append(math.sin(phase) * math.exp(-t * 16) * 0.9)
        return tuple(out)
    seconds, fall, smooth = {"snare": (0.18, 22, 0.35), "hat": (0.05, 80, -0.7), "shaker": (0.07, 46, -0.4), "tom": (0.3, 12, 0)}[kind]
    out, before = [], 0.0
    for i in range(int(RATE * seconds)):
        t, noise = i / RATE, dice.uniform(-1, 1)
        before = before * abs(smooth) + noise * (1 - abs(smooth))
        value = before if smooth >= 0 else noise - before
        if kind == "snare":
            value = value * 0.8 + 0.5 * math.sin(math.tau * 185 * t) * math.exp(-t * 30)
        if kind == "tom":
            value = math.sin(math.tau * (90 + 40 * math.exp(-t * 20)) * t) + noise * 0.08
        out.append(value * math.exp(-t * fall) * 0.5)
    return tuple(out)


def lay(track, samples, at, volume=1.0):
    """Mixes samples into a track from a place on; what passes its end goes on at the start, as a loop needs it."""
    place, size = at % len(track), len(track)
    samples = samples if volume == 1.0 else [s * volume for s in samples]
    while samples:
        part = samples[: size - place]
        track[place : place + len(part)] = list(map(operator.add, track[place : place + len(part)], part))
        samples, place = samples[len(part) :], 0


def echo(track, seconds=0.31, share=0.24, times=3):
    """Soft repeats; they run over the loop's seam as well."""
    dry = tuple(track)
    for i in range(1, times + 1):
        lay(track, dry, int(seconds * i * RATE), share**i)


def loudness(track):
    """The mean of what is heard: tenths of a second that are much softer than the loudest one do not count."""
    size = RATE // 10
    powers = [sum(s * s for s in part) / size for part in (track[i : i + size] for i in range(0, len(track), size))]
    heard = [p for p in powers if p >= max(powers) / 10]
    return math.sqrt(sum(heard) / len(heard))


def bent(track, loud, highest):
    """As loud as asked, with peaks bent down, so that several sounds at once have room."""
    volume = loud / (loudness(track) or 1)
    for _ in range(8):
        out = [highest * math.tanh(volume * s / highest) for s in track]
        short = loud / (loudness(out) or 1)
        if short < 1.01:
            break
        volume *= short**1.5
    return out


def save(track, path, loud=0.14, highest=0.4):
    """Writes the samples, all sounds equally loud: as Ogg Vorbis when the encoder is there, else as WAV."""
    pcm = array.array("h", [int(32767 * s) for s in bent(track, loud, highest)])
    path.parent.mkdir(parents=True, exist_ok=True)
    with wave.open(str(path), "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(pcm.tobytes())
    if len(track) > RATE * 0.6 and shutil.which("oggenc"):
        packed = path.with_suffix(".ogg")
        subprocess.run(["oggenc", "-Q", "-q", "3", "--serial", "1", "-o", str(packed), str(path)], check=True)
        packed.replace(path)
