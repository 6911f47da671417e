// A picture that is decoded before somebody asks for it: beside the main thread, by a few threads for all.
// Those that nobody has taken yet fill no more than some memory: for a new one the oldest are forgotten.
#pragma once

#include <SDL_surface.h>

#include <functional>
#include <memory>

namespace engine {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

class Decoding {
public:
    // Waits for its turn from now on. It will take so many bytes until somebody gets it.
    Decoding(std::function<Surface()> decode, size_t bytes);
    // An owner that goes before the end waits for it, if it has begun.
    ~Decoding();

    // The picture, for the first who asks, from any thread; none for anyone after that, and when it was forgotten.
    // Waits until it is decoded, or decodes it here if nobody has begun. Throws what that throws.
    Surface take();

    bool isUnderWay() const;
    // Whether any picture is being decoded.
    static bool areUnderWay();

private:
    friend class Decoder;
    enum class State { Waiting, Running, Done, Taken };

    const std::function<Surface()> decode_;
    const size_t bytes_; // none: it is wanted soon, and never forgotten
    State state_ = State::Waiting;
    Surface surface_;
    std::exception_ptr failure_;
};

} // namespace engine
