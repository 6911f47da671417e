// The script that stages a skill: for each frame, the commands that BCMD plays in it. It is a table's JSON:
//
//     { "0":  [{ "command": "move", "anchor": "defence", "pos": "front", "frame": 12 }],
//       "loopStart1": { "frame": 20 },
//       "24": [{ "command": "damage", "name": "number", "target": "defence", "count": "$" }],
//       "loopEnd1": {},
//       "64": [{ "command": "end" }] }
//
// What lies between the loop's marks is played once for each hit, 20 frames apart here, and "$" is the number
// of the hit. What follows waits for the last one. Numbers may be formulas.
#pragma once

#include "engine/Math.h"
#include "toolkit/DataStore.h"
#include "toolkit/Ease.h"

struct CommandScript {
    std::string command, id, name, type, target, anchor, pos;
    int frame = 1; // how long it lasts
    int count = 1; // which hit, from 1
    Vel::Ease ease = Vel::Ease::LINEAR;
    float x = 0, y = 0, z = 0, scale = 1;
    bool tilerot = false, loop = false;
    std::string anime;
    int index = 0;
    std::string layer;
    engine::Color color{0, 0, 0, 0};
    int in_frame = 1, out_frame = 1;

    // In the round of that hit; 0 outside of the loop.
    CommandScript(const Vel::DataStore& written, int round);
};

// By their frames, in the order in which they are played when several are due at once.
using ScriptFrames = Vel::OrderedMap<int, std::vector<CommandScript>>;

// The frames of a script for so many hits.
ScriptFrames UpdateLoopFrame(const Vel::DataStore& script, int hits);
