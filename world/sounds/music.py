"""The music: each piece is its chords, its melody and who plays them. A bar's notes are "name/beats"."""
import functools

from synth import RATE, drum, echo, lay, pitch, tone

CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 10), "dim": (0, 3, 6)}


class Piece:
    def __init__(self, tempo, beats, chords, melody, lead="flute", second="harp", pad=True, drums="", bass="1", steps=2, swing=0, echoes=0.24, tail=0):
        self.tempo, self.beats, self.chords, self.lead, self.second, self.pad = tempo, beats, chords.split(), lead, second, pad
        self.melody = [bar.split() for bar in melody.split("|")]
        self.drums, self.bass, self.steps, self.swing, self.echoes, self.tail = drums, bass, steps, swing, echoes, tail

    def play(self):
        beat = 60 / self.tempo
        track = [0.0] * int(RATE * beat * self.beats * len(self.chords) + RATE * self.tail)
        at = lambda place: int(place * beat * RATE)
        for bar, chord in enumerate(self.chords):
            start = bar * self.beats
            notes = self.tones(chord)
            if self.pad:
                for hertz in notes:
                    lay(track, tone("pad", hertz, beat * self.beats, 0.16), at(start))
            for i, step in enumerate(self.pattern()):
                hertz = notes[step % 3] * 2 ** (step // 3)
                place = start + i / self.steps + (self.swing / self.steps if i % 2 else 0)
                lay(track, tone(self.second, hertz, beat * 0.9, 0.22 if self.second != "strings" else 0.14), at(place))
            for i, mark in enumerate(self.bass):
                if mark != ".":
                    low = notes[0] / 2 * {"1": 1, "5": 1.4983, "8": 2}[mark]
                    lay(track, tone("bass", low, beat * self.beats / len(self.bass), 0.4), at(start + i * self.beats / len(self.bass)))
            for row in self.drums.split():
                kind, marks = row.split(":")
                for i, mark in enumerate(marks):
                    if mark != ".":
                        lay(track, drum(kind), at(start + i * self.beats / len(marks)), 0.5 if mark == "x" else 0.25)
        leads = self.lead.split()  # one after the other
        for bar, notes in enumerate(self.melody):
            place, lead = bar * self.beats, leads[bar * len(leads) // len(self.melody)]
            for note in notes:
                name, _, length = note.partition("/")
                length = float(length or 1)
                if name != "r":
                    lay(track, tone(lead, pitch(name), beat * length * 0.94, 0.5), at(place))
                place += length
        if self.echoes:
            echo(track, beat * 0.75, self.echoes)
        return track

    @staticmethod
    @functools.lru_cache(None)
    def tones(chord):
        root = chord[:2] if chord[1:2] in ("#", "b") else chord[:1]
        base = pitch(root + "3")
        return [base * 2 ** (step / 12) for step in CHORDS[chord[len(root) :]]]

    def pattern(self):
        count = self.beats * self.steps
        rows = {6: (0, 1, 2, 3, 2, 1), 8: (0, 2, 3, 4, 5, 4, 3, 2), 16: (0, 2, 3, 2, 4, 2, 3, 2, 5, 2, 3, 2, 4, 2, 3, 2)}
        return rows.get(count, (0, 2, 1, 2))


MUSIC = {
    # the first lanterns of the evening
    "title": Piece(92, 3, "F C Dm Am Bb F Gm C F C Dm Am Bb C F F", """C5 F5 A5|G5/2 E5|F5 E5 D5|C5/3|D5 F5 Bb5|A5/2 F5|G5 Bb5 A5|G5/3|
        C5 F5 A5|C6/2 G5|A5 G5 F5|E5/2 C5|D5 F5 Bb5|A5 G5 E5|F5/3|r/3""", "box", echoes=0.34),
    # home: a quiet village by the sea
    "BGM_001": Piece(98, 4, "G D Em C G D C D Em Bm C G Am D G G", """B4 D5 G5/1.5 F#5/.5|A5/2 F#5 D5|G5 F#5/.5 E5/.5 B4/2|C5 E5 G5/2|D5 G5 B5/1.5 A5/.5|A5 F#5 D5/2|
        E5 G5 E5 C5|D5/3 r|E5 G5 B5 G5|F#5/1.5 D5/.5 B4/2|E5 G5 C6 B5|B5 G5 D5/2|C5 E5 A5 G5|F#5/1.5 E5/.5 D5/2|G5/4|r/4""", drums="shaker:.o.o.o.o", bass="1.5."),
    # the market
    "BGM_002": Piece(112, 4, "C G Am F C G F G Am Em F C Dm G C C", """E5 G5/.5 E5/.5 C5/2|D5 G5/.5 D5/.5 B4/2|C5/.5 E5/.5 A5 G5 E5|F5/1.5 E5/.5 C5/2|E5 G5/.5 E5/.5 C6/2|B5 A5/.5 G5/.5 D5/2|
        A4 C5 F5 A5|G5/3 r|C6 A5/.5 C6/.5 E5/2|B5 G5/.5 B5/.5 E5/2|A5 F5 C5 F5|E5 G5 C5/2|D5 F5 A5 D5|B4 D5 G5 F5|E5/1.5 D5/.5 C5/2|r/4""",
        "harp", "harp", drums="kick:x...o... shaker:oooooooo", bass="1.51", echoes=0.2),
    # battle
    "BGM_003": Piece(146, 4, "Am Am F G Am Am F E Dm Am F C Dm F E E F G Am C F G C E Am G F C Dm E Am E", """A4/1.5 C5/.5 E5/2|D5/.5 C5/.5 B4/.5 C5/.5 A4/2|F5/1.5 E5/.5 C5 F5|G5/1.5 F5/.5 D5/2|A5/1.5 G5/.5 E5/2|C5/.5 D5/.5 E5/.5 G5/.5 A5/2|
        A5 G5 F5 C5|B4/1.5 C5/.5 E5/2|F5/1.5 E5/.5 D5 A5|E5/1.5 D5/.5 C5/2|A5/1.5 G5/.5 F5 A5|G5/2 E5/2|F5 A5 D6/2|C6 A5 F5/2|E5/1.5 F5/.5 G#5/2|B5/3 r|
        C6/1.5 A5/.5 F5/2|D6/1.5 B5/.5 G5/2|E6/2 C6 A5|G5/3 r|A5 C6 F6/2|D6 B5 G5/2|E6/1.5 D6/.5 C6 G5|G#5/3 r|
        A5/1.5 B5/.5 C6/2|B5/1.5 A5/.5 G5/2|A5/1.5 G5/.5 F5 A5|G5 E5 C5/2|D5 F5 A5 D6|E6 D6 B5 G#5|A5/4|B4 E5 G#5 B5""",
        "brass flute", "strings", pad=False, drums="kick:x...x.x. snare:..x...x. hat:xoxoxoxo", bass="11811181", steps=2, echoes=0.12),
    # battle between trees and on the shore
    "BGM_010": Piece(138, 4, "Em C D Bm Em C D D G D C Bm Am C B B C D Em G C D G B Em D C G Am B Em B", """B4/.5 E5/.5 G5 F#5 E5|G5/1.5 F#5/.5 E5/2|F#5/1.5 E5/.5 D5/2|D5/.5 F#5/.5 B5/3|B5/1.5 A5/.5 G5 E5|E5 G5 C6/2|A5/1.5 G5/.5 F#5/2|D5/3 r|
        G5/.5 A5/.5 B5/2 G5|F#5 A5 D6/2|C6/1.5 B5/.5 G5/2|F#5/1.5 D5/.5 B4/2|C5 E5 A5 C6|B5 G5 E5/2|D#5/1.5 F#5/.5 B5/2|A5/.5 F#5/.5 D#5/2 r|
        E5 G5 C5/2|F#5 A5 D5/2|G5/1.5 F#5/.5 E5 B4|D5/3 r|C5 E5 G5 C6|D6 A5 F#5/2|B5/1.5 A5/.5 G5 D5|F#5/3 r|
        G5/1.5 F#5/.5 E5/2|F#5/1.5 E5/.5 D5/2|E5 G5 C6 B5|B5/1.5 A5/.5 G5/2|A5 C6 E6/2|D#6 B5 F#5/2|E5/4|r B4 D#5 F#5""",
        "flute brass", "strings", pad=False, drums="kick:x..x..x. snare:....x... hat:x.xox.xo", bass="1.181.18", steps=2, echoes=0.14),
    # the eater of lights
    "BGM_004": Piece(156, 4, "Em Em C B Em G Am B C D Em Em Am C B B", """E4/1.5 G4/.5 B4/2|A#4/.5 B4/.5 E5/3|C5/1.5 B4/.5 G4/2|F#4 A4 D#5/2|E5/1.5 F#5/.5 G5/2|D5/.5 E5/.5 F#5/.5 G5/.5 B5/2|
        C6 B5 A5 E5|F#5/1.5 G5/.5 B4/2|E5 G5 C6/2|F#5 A5 D6/2|B5/1.5 A5/.5 G5 F#5|E5/4|C5/1.5 E5/.5 A5/2|G5 E5 C5/2|D#5/1.5 E5/.5 F#5/2|B5/3 r""",
        "brass", "strings", pad=True, drums="kick:x.x...x.x.x.x... tom:....x.......x.xx hat:x.x.x.x.", bass="11111118", echoes=0.16),
    # lanterns that call
    "BGM_005": Piece(116, 4, "C F G C Am F G G C F G Em F G C C", """E5 G5/.5 E5/.5 C5/2|A5 G5/.5 F5/.5 C5/2|B4 D5 G5 F5|E5/3 r|C5 E5/.5 A5/.5 E5/2|F5 A5/.5 C6/.5 A5/2|G5 F5 D5 B4|G5/3 r|
        E5 G5/.5 C6/.5 G5/2|A5 C6/.5 A5/.5 F5/2|G5 B5 D5 F5|E5/1.5 G5/.5 B4/2|A4 C5 F5 A5|G5 F5 D5 B4|C5/4|r/4""", "box", "harp", drums="shaker:o.ooo.oo kick:x...x...", bass="1.5.", swing=0.16),
    # the ring of the shadow lights
    "BGM_006": Piece(134, 4, "Dm C Bb A Dm F C A Bb C Dm Dm Gm Bb A A", """D5/1.5 E5/.5 F5/2|E5/1.5 D5/.5 C5/2|D5/1.5 C5/.5 Bb4/2|A4 C#5 E5/2|F5/1.5 G5/.5 A5/2|C6/1.5 A5/.5 F5/2|G5 E5 C5 E5|A5/3 r|
        D5 F5 Bb5/2|E5 G5 C6/2|A5/1.5 G5/.5 F5 E5|D5/4|G5/1.5 A5/.5 Bb5/2|D6 Bb5 F5/2|E5/1.5 F5/.5 G5/2|A5/3 r""",
        "brass", "strings", pad=False, drums="kick:x...x... snare:..x.x.x...x.xxxx hat:o.o.o.o.", bass="1815", echoes=0.14),
    # stories: a quiet hour, a sorrow, a threat
    "BGM_007": Piece(78, 4, "F C Dm Am Bb F Gm C F C Dm Am Bb C F F", """A4/1.5 C5/.5 F5/2|E5/1.5 D5/.5 C5/2|D5 F5 A5/2|G5/3 r|F5/1.5 D5/.5 Bb4/2|A4 C5 F5/2|G5/1.5 F5/.5 D5/2|C5/3 r|
        A5/1.5 G5/.5 F5/2|G5/1.5 E5/.5 C5/2|F5 E5 D5/2|C5/3 r|D5 F5 Bb5/2|A5 G5 E5/2|F5/4|r/4""", "flute", "harp", bass="1.", steps=1, echoes=0.32),
    "BGM_008": Piece(66, 4, "Am F C G Dm Am F E Am F C G Dm E Am Am", """E5/2 C5/2|A4/3 r|G4 C5 E5/2|D5/3 r|F5/2 D5/2|C5/3 r|A4 C5 F5 E5|B4/3 r|
        E5/1.5 F5/.5 E5/2|C5/3 r|E5 G5 E5/2|D5/3 r|A5/2 F5/2|E5 D5 B4/2|A4/4|r/4""", "box", "harp", bass="1", steps=1, echoes=0.36),
    "BGM_009": Piece(112, 4, "Dm Dm Bb A Dm Gm A A Dm Dm Bb A Gm Bb A A", """D4/3 Eb4|D4/3 r|F4/2 D4/2|C#4/3 r|D4/3 F4|G4/2 Bb4/2|A4/3 G4|E4/3 r|
        D5/3 Eb5|D5/3 r|F5/2 D5/2|C#5/3 r|Bb4/2 G4/2|F4/2 D4/2|E4/4|r/4""", "strings", "strings", drums="tom:x.....x. kick:x.......", bass="11.1", echoes=0.2),
    # over the sea from island to island
    "BGM_015": Piece(104, 4, "Bb F Gm Eb Bb F Eb F Gm Dm Eb Bb Cm F Bb Bb", """D5/1.5 F5/.5 Bb5/2|A5/1.5 G5/.5 F5/2|G5 A5 Bb5 D5|Eb5/3 r|D5/1.5 F5/.5 D6/2|C6/1.5 Bb5/.5 A5/2|G5 Bb5 G5 Eb5|F5/3 r|
        Bb5/1.5 A5/.5 G5/2|A5/1.5 F5/.5 D5/2|Eb5 G5 Bb5 C6|D6/2 Bb5/2|C6/1.5 Bb5/.5 G5/2|A5 G5 F5 C5|Bb4/1.5 D5/.5 F5/2|Bb5/3 r""", "flute", "harp", drums="kick:x....... shaker:.o.o.o.o", bass="1.5.", echoes=0.26),
    # the light goes out
    "JINGLE_022": Piece(76, 4, "Dm Bb Gm A Dm", "A5 F5 E5 D5|F5 D5 C5 Bb4|D5/2 Bb4/2|C#5/4|D4/3 r", "flute", "harp", echoes=0.3, tail=2),
}
