#include "unit/skills/SkillChanges.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"

namespace {

// One request for each unit.
void sendSkills(CSave::Cards changed, engine::Callback<void()> saved) {
    if (changed.empty()) return saved();
    const std::shared_ptr<CSaveCard> card = changed.front();
    changed.erase(changed.begin());
    const auto answered = [changed, saved, id = card->id](int result) {
        // Without a usable answer, what was not sent stays marked for the next attempt.
        if (result == NET_TRANSPORT_FAILED || result < NET_ERRORS_BELOW) return saved();
        if (const auto sent = CSave::I()->getCardData(id)) sent->isSkillChanged = false;
        sendSkills(changed, saved);
    };
    CNetwork::I()->ChangeSkillAtOnce(card.get(), underLoading(CNetwork::Done(engine::nobody, answered)));
}

} // namespace

void saveChangedSkills(engine::Callback<void()> saved) {
    CSave& save = *CSave::I();
    if (!save.IsCardSkillChanged()) return saved();
    const CSave::Cards changed = save.GetSkillChangedCardList();
    if (changed.empty()) {
        save.ResetCardListForSkillChange(); // all have been sent
        return saved();
    }
    sendSkills(changed, saved);
}
