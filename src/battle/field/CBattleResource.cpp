/*
 * Looks up shared battle pictures, and registers itself on creation so that I() can find it.
 */
#include "battle/field/CBattleResource.h"

#include "data/Skill.h"

#include <algorithm>

void CBattleResource::created() {
    engine::Newest<CBattleResource>::set(*this);
}

engine::SpritePtr CBattleResource::getMysteryCountSprite(int count) const {
    return count >= 0 && count < int(mysteryCount.size()) ? mysteryCount[size_t(count)] : nullptr;
}

engine::SpritePtr CBattleResource::getBufIcon(const CTBuf* buf) const {
    if (!buf) return nullptr;
    // Matches the sprite's name, such as "buff/x" for resource id "x"; empty entries are skipped,
    // and no match gives null.
    const auto icon = std::ranges::find_if(bufIcon,
        [&](const engine::SpritePtr& each) { return each && each->name == "buff/" + buf->resourceId; });
    return icon == bufIcon.end() ? nullptr : *icon;
}
