/*
 * Shows a unit's stats as they were and counts them up to their new values. setCharacter stores
 * both states, start writes the old ones and then starts the count, and ClickFrame removes the
 * object and reports back. STATS ties a label's name to the field it shows, for both passes.
 */
#include "battle/view/result/CBattleLevelUp.h"

#include "net/CResource.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr std::pair<const char*, int CTCharacter::*> STATS[] = {{"hp", &CTCharacter::hp},
    {"atk", &CTCharacter::atk}, {"def", &CTCharacter::def}, {"mdef", &CTCharacter::mdef}};

} // namespace

void CBattleLevelUp::setCharacter(int oldLevel, int newLevel, std::optional<CTCharacter> old,
    std::optional<CTCharacter> now, engine::Callback<void()> closed) {
    m_nOldLevel = oldLevel;
    m_nNewLevel = newLevel;
    oldData = std::move(old);
    newData = std::move(now);
    m_Callback = std::move(closed);
}

void CBattleLevelUp::start() {
    // Without both states there is nothing to compare, so neither the labels nor the count are
    // touched.
    if (!oldData || !newData) return;
    setStatus();
    startAction();
}

void CBattleLevelUp::setStatus() {
    parts::setPicture(object(), "character/image",
        CResource::I()->getCharacterSprite(newData->resourceId, CHARA_FACE::NORMAL));
    const engine::Object& status = *object().find("status");
    parts::write(status, "level", std::to_string(m_nOldLevel));
    for (const auto& [name, stat] : STATS) {
        parts::write(status, name, std::to_string((*oldData).*stat));
        // From 100 to 130 hp, hp_add gets "+30"; startAction turns it on later.
        parts::write(
            status, std::string(name) + "_add", "+" + std::to_string((*newData).*stat - (*oldData).*stat));
    }
}

void CBattleLevelUp::startAction() {
    const engine::Object& status = *object().find("status");
    const auto count = [&](const char* name, int from, int to) {
        return Vel::NumberTo::create(status.find(name), from, to, 0.3f, "###0");
    };
    // One after another: the level, then the four stats, at 0.3 s each, so about 1.5 s in all. A
    // gain appears together with its count.
    auto course = Vel::Sequence::create({count("level", m_nOldLevel, m_nNewLevel)});
    for (const auto& [name, stat] : STATS)
        course->addAction(
            Vel::Spawn::create({Vel::SetActive::create(status.find(std::string(name) + "_add"), true),
                count(name, (*oldData).*stat, (*newData).*stat)}));
    runAction(course);
}

void CBattleLevelUp::ClickFrame() {
    object().destroy();
    m_Callback();
}
