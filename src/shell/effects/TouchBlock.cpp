/*
 * Counts the living blocks, so that the first one stops touches and the last one to end frees
 * them, in whatever order they end.
 */
#include "shell/effects/TouchBlock.h"

#include "shell/effects/CEffectManager.h"

#include <utility>

namespace {

int blocks = 0; // that live

} // namespace

TouchBlock::TouchBlock() {
    if (CEffectManager* const effects = CEffectManager::I(); effects && blocks == 0) effects->setOnTouch({});
    ++blocks;
}

void TouchBlock::end() {
    // A second end, such as the destructor's after a call by hand, must not count down again.
    if (std::exchange(isOver_, true) || --blocks > 0) return;
    if (CEffectManager* const effects = CEffectManager::I()) effects->setOffTouch();
}
