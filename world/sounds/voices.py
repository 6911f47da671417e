"""The voices of units: soft syllables that nobody understands, but everybody knows who speaks."""
import functools
import json
import math
import pathlib
import unicodedata

from effects import breath
from synth import RATE, lay

TABLES = pathlib.Path(__file__).parents[1] / "tables"

LOUD = 0.07

SPEAKERS = {  # the pitch of each family
    "0000000010": 300, "1311000110": 360, "2411000110": 130, "1412000110": 340, "1431000110": 330, "1112000110": 430, "13000010": 280,
    "1251000110": 270, "1332000110": 350, "1223000110": 220, "1414000110": 310, "2514000110": 390, "1341000110": 410,
}
LINES = {
    "04": "いくよ！", "05": "まかせて。", "06": "やった！", "07": "ちからがみちる…", "08": "もう、まけない！", "09": "ありがとう。",  # in the picture book
    "102": "よし！", "103": "いいね！", "104": "もっと！", "105": "つよくなった。", "106": "すごい！", "107": "やった！", "108": "まだまだ！", "109": "ちからが…",
    "110": "もうすこし！", "111": "さいこう！", "112": "うん！", "113": "かわった…？", "114": "これが、ほんき！", "115": "ついてる！", "116": "おぼえた！",
}
CRIES = ("201", "202", "203")
BATTLE = {  # the cries of each family: a blow, a mystery, help
    "0000000010": ("はっ！", "ともれ、あかり！", "まかせて！"),
    "1311000110": ("せいっ！", "ひかりよ、つらぬけ！", "いま、いくわ！"),
    "2411000110": ("ふんっ！", "うおおおー！", "さがっていろ。"),
    "1412000110": ("そこ！", "もりよ、ちからを！", "きずを、みせて。"),
    "1431000110": ("えいっ！", "なみよ、うたって！", "だいじょうぶ？"),
    "1112000110": ("それーっ！", "どっかーん！", "なおれ、なおれー！"),
    "13000010": ("やっ！", "とっておきだよ！", "おまけだよ。"),
    "1251000110": ("とうっ！", "かぜになる！", "おとどけもの！"),
    "1332000110": ("やあっ！", "うみよ、こたえて！", "つかまって！"),
    "1223000110": ("おらっ！", "もえあがれー！", "しっかりしな！"),
    "1414000110": ("はああっ！", "おうのなにかけて！", "ぼくがまもる。"),
    "2514000110": ("ふふっ！", "おやすみ、なさい…", "まだ、ねないで。"),
    "1341000110": ("よっ！", "おおものだー！", "これ、たべる？"),
}
GREETINGS = {  # line 101, when someone joins
    "0000000010": "ぼく、リュカ！", "1311000110": "槍にかけて。", "2411000110": "……門は、まもる。", "1412000110": "カエデ。よろしく。", "1431000110": "波が、呼びました。", "1112000110": "どかーん！きました！",
    "1251000110": "おとどけものだよ！", "1332000110": "潮が、みちたね。", "1223000110": "火はあるかい？", "1414000110": "ぼくが、まえにでる！", "2514000110": "……あまいもの、ある？", "1341000110": "つれるかなあ？", "13000010": "いらっしゃい！",
}
SHOPKEEPER = {"13000010": {f"shop{i:02}": text for i, text in enumerate(("いらっしゃい！", "なにをさがしてる？", "おめがたかい！", "まいどあり！", "おまけだよ。", "またはいったよ！", "たりないみたい…", "またきてね！"), 1)}}
FORMANTS = {"a": (800, 1200, 2700), "i": (300, 2300, 3000), "u": (340, 900, 2400), "e": (500, 1900, 2600), "o": (480, 850, 2500)}


def lines():
    """Speaker, name and text of every line."""
    said = {speaker: {"101": GREETINGS[speaker]} | LINES | dict(zip(CRIES, BATTLE[speaker])) | SHOPKEEPER.get(speaker, {}) for speaker in SPEAKERS}
    for row in json.loads((TABLES / "character_home_voice.json").read_text())["character_home_voice"]:
        said[row["id"][:-2] + "10"][row["voice"]] = row["text"]
    return [(speaker, name, text) for speaker, names in said.items() for name, text in names.items()]


def stories():
    """Story, line, speaker and text of what is said aloud: the message after each "vo"."""
    families = {row["name"]: row["cId2"] for row in json.loads((TABLES / "character.json").read_text())["character"]}
    for file in sorted((TABLES.parent / "scenarios").glob("*.json")):
        line = None
        for node in json.loads(file.read_text())["nodes"]:
            if node["command"] == "vo":
                line = node["value"]
            elif node["command"] == "message" and line:
                _, name, text = node["value"].split("$")
                yield file.stem, line, families[name], text.replace("<br>", "").replace("＠", "")
                line = None


def syllables(text):
    """Vowels with their length in seconds; an empty one is a pause."""
    heard = []
    for letter in text:
        name = unicodedata.name(letter, "").split()
        if letter == "ー" and heard:
            heard[-1] = (heard[-1][0], heard[-1][1] + 0.1)
        elif name[1:2] == ["LETTER"] and name[0] in ("HIRAGANA", "KATAKANA"):
            vowel = name[-1][-1].lower()
            heard.append(("", 0.06) if letter in "っッ" else (vowel if vowel in FORMANTS else "u", 0.11))
        elif name[0:1] == ["CJK"]:
            heard += [("aiueo"[ord(letter) % 5], 0.11), ("uoaie"[ord(letter) // 5 % 5], 0.11)]
        else:
            heard.append(("", 0.12))
    return heard


@functools.lru_cache(None)
def cycle(vowel, hertz, size=512):
    """One swing of the voice's string, coloured by the mouth."""
    table = [0.0] * size
    for k in range(1, int(5000 / hertz)):
        loud = sum(g * math.exp(-(((k * hertz - f) / (110 + 50 * i)) ** 2)) for i, (f, g) in enumerate(zip(FORMANTS[vowel], (1, 0.5, 0.22)))) + 0.25 / k**1.5
        for i in range(size):
            table[i] += loud * math.sin(math.tau * k * i / size)
    return table


def speak(text, hertz):
    """Each sentence sinks to its end; the last syllable rises when the text asks or calls."""
    heard, track = syllables(text), []
    last = max(i for i, (vowel, _) in enumerate(heard) if vowel)
    ends = [i for i, (vowel, seconds) in enumerate(heard) if not vowel and seconds > 0.1] + [len(heard)]
    start = 0
    for n, (vowel, seconds) in enumerate(heard):
        if not vowel:
            track += [0.0] * int(RATE * seconds)
            start = n + 1 if n in ends else start
            continue
        end = next(e for e in ends if e > n)
        sunk = (n - start) / max(1, end - start - 1)
        calls = n == last and text[-1] in "！？"
        tune = 4 * round(hertz * (1.06 - 0.16 * sunk + 0.04 * ((n * 7) % 3 - 1)) * (1.3 if calls else 1) / 4)
        seconds *= (0.8, 1.15, 0.95, 1.3, 0.85)[(n * n + ord(text[0])) % 5] * (1.35 if n == end - 1 else 1)
        before, after = (heard[i][0] if 0 <= i < len(heard) else "" for i in (n - 1, n + 1))
        track += syllable(vowel, before, after, tune, seconds, 0.1 if calls else -0.04)
        if not before:
            lay(track, [h * 0.5 for h in hush(n % 3)], max(0, len(track) - int(RATE * seconds)))
    return track


def syllable(vowel, before, after, hertz, seconds, bend):
    """The mouth moves over from the vowel before; the voice sounds on into the one after."""
    new, old = cycle(vowel, hertz), cycle(before or vowel, hertz)
    count, phase, out = int(RATE * seconds), 0.0, []
    for i in range(count):
        t = i / count
        phase += 512 * hertz * (1 + bend * t) / RATE
        moved, place = min(1, t / 0.45), int(phase) % 512
        rise = 0.4 + 0.6 * min(1, t / 0.3) if before else min(1, t / 0.12)
        fall = 0.4 + 0.6 * min(1, (1 - t) / 0.3) if after else min(1, (1 - t) / 0.4)
        out.append((old[place] * (1 - moved) + new[place] * moved) * min(rise, fall) * 0.8)
    return out


@functools.lru_cache(None)
def hush(seed):
    """The breath that begins a syllable."""
    return breath(0.03, 0.8, 0.4, 2, 0.2, seed)
