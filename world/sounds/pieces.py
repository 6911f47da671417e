"""Every sound of the content bundles: which bundle, which asset, a word for its source, its loudness, and how it is made."""
import functools
import hashlib
import inspect
import pathlib

import effects
import music as pieces_of_music
import voices

HERE = pathlib.Path(__file__).parent
# How loud music and effects are on the mean; the player's settings begin with both halved, but not the voices.
# So heard, a cry is as loud as a blow, and music stays below both.
MUSIC, EFFECTS = 0.08, 0.14


@functools.lru_cache(None)
def source(*files):
    return hashlib.sha256(b"".join((HERE / f).read_bytes() for f in ("synth.py", *files))).hexdigest()[:12]


def music():
    """Name, source and samples of each piece."""
    for name, piece in pieces_of_music.MUSIC.items():
        own = hashlib.sha256(repr(sorted(vars(piece).items())).encode() + inspect.getsource(type(piece)).encode()).hexdigest()[:12]
        yield name, f"{name}-{own}-{source()}", piece.play


def sounds():
    for name, word, make in music():
        if name != "title":
            yield f"sound/bgm/{name}", f"sound/bgm/{name}.wav", word, MUSIC, make
    for name, make in effects.EFFECTS.items():
        yield f"sound/se/{name}", f"sound/se/{name}.wav", f"{name}-{source('effects.py')}", EFFECTS * effects.LOUDER.get(name, 1), make
    for speaker, line, text in voices.lines():
        make = functools.partial(voices.speak, text, voices.SPEAKERS[speaker])
        word = hashlib.sha256(text.encode()).hexdigest()[:8]
        yield f"sound/voice/{speaker}", f"sound/voice/{speaker}/{line}.wav", f"{speaker}-{word}-{source('voices.py')}", voices.LOUD, make
    for story, line, speaker, text in voices.stories():
        make = functools.partial(voices.speak, text, voices.SPEAKERS[speaker])
        word = hashlib.sha256(text.encode()).hexdigest()[:8]
        yield f"sound/voice/{story}", f"sound/voice/{story}/{line}.mp3", f"{speaker}-{word}-{source('voices.py')}", voices.LOUD, make
