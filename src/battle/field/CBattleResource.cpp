#include "battle/field/CBattleResource.h"

#include "battle/rules/ToCome.h"

namespace {
engine::Ref<CBattleResource> runningResource;
}

CBattleResource* CBattleResource::I() {
    return runningResource.get();
}

void CBattleResource::created() {
    runningResource = this;
}

engine::SpritePtr CBattleResource::getMysteryCountSprite(int count) const {
    return count >= 0 && count < int(mysteryCount.size()) ? mysteryCount[size_t(count)] : nullptr;
}

engine::SpritePtr CBattleResource::getBufIcon(const CTBuf*) const {
    toCome();
    return {};
}
