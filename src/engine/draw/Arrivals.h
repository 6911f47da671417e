// What comes onto the stage in one frame, and what then comes below it, is one arrival: a window, a screen, an
// effect. It is seen as a whole: while a picture of it is missing, for at most 20 frames, nothing of it shows,
// and its animations stand at their beginning.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

class Object;

class Arrivals {
public:
    // False while an object waits for what came with it.
    static bool isSeen(const Object& object);
    // Whether no picture was missing in the last frame, wherever on the stage. After askAnew() it is false until
    // the stage has been painted again, with what has come by then.
    static bool areWhole() { return areWhole_; }
    static void askAnew() { areWhole_ = false; }

    // --- for the stage, which tells of its objects whenever it gathers them ---

    static void beginGathering() { ++gathering_; }
    static void note(Object& object, bool isVisible);
    // A picture of the object is missing in this frame.
    static void miss(const Object& object);
    // The number of its arrival as long as that may have to wait; else 0.
    static uint32_t pending(const Object& object);
    static bool isWaiting(uint32_t arrival);
    static void endFrame();

private:
    static inline uint32_t now_ = 1; // counts the frames, and so the arrivals
    static inline uint32_t gathering_ = 0;
    static inline std::vector<uint32_t> waiting_, missing_;
    static inline bool areWhole_ = true;
};

} // namespace engine
