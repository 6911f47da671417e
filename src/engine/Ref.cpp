#include "engine/Ref.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace engine {
namespace {

std::vector<Living*>& graveyard() {
    static std::vector<Living*> dead;
    return dead;
}

} // namespace

Living::~Living() {
    life_->alive = false;
    life_->release();
}

void Living::Life::free() {
    delete this;
}

void Living::die() {
    if (!life_->alive) return;
    life_->alive = false;
    graveyard().push_back(this);
}

void Living::failAsGone(const char* type) {
    throw std::logic_error(std::string("a reference reads none: ") + type);
}

size_t Living::deadCount() {
    return graveyard().size();
}

void Living::sweep() {
    // What a destructor destroys in this loop waits for the next sweep, because the world's lists still name
    // it.
    static std::vector<Living*> dead;
    dead.swap(graveyard());
    // Freeing one may release the last pin of an earlier one, so this goes on until a round frees nothing.
    for (bool freed = true; freed;) {
        freed = false;
        for (size_t i = 0; i < dead.size();) {
            Living* const living = dead[i];
            if (living->life_->pins > 0) {
                ++i;
                continue;
            }
            dead[i] = dead.back();
            dead.pop_back();
            delete living;
            freed = true;
        }
    }
    graveyard().insert(graveyard().end(), dead.begin(), dead.end());
    dead.clear();
}

} // namespace engine
