/*
 * Decides whether pages of help are due, places them in the overlay and leads through their
 * pictures. The CSceneManager methods ask CSave what was seen and note what is new, placeHelp
 * makes the object, and Show fetches the pictures by feature or by event. From then on turnTo
 * derives the picture and the buttons from images and displayCount.
 */
#include "tutorial/CFunctionalTutorialManager.h"

#include "data/Event.h"
#include "engine/device/Device.h"
#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Log.h"

#include <algorithm>
#include <map>

using enum FUNCTIONAL_TUTORIAL_FLAG;

namespace {

// What the attribution service is told when a feature is explained; nothing of the others.
const std::map<FUNCTIONAL_TUTORIAL_FLAG, const char*> TOKENS{{MISSION, "q7rtbe"}, {DAILY_QUEST, "k4pdam"},
    {CHARCTER_QUEST, "x8fgoc"}, {REINFORCE, "m2jvuz"}, {SKILL, "t9kwqe"}, {MYSTERY_REINFORCE, "c3xyru"},
    {EVOLUTION, "p6lgvo"}, {LUCK_REINFORCE, "w1dzkh"}, {EQUIP_REINFORCE, "u7mcqa"}, {UNIT_RELEASE, "r5nbzs"},
    {SHOP, "g8tqvk"}, {ARENA, "j2hpsn"}};

// Null without an overlay, when the overlay gives no object, or when that object lacks the
// component; the callers then show nothing.
CFunctionalTutorialManager* placeHelp(const engine::Template& kind) {
    COverlayManager* const overlay = COverlayManager::I();
    engine::Object* const made = overlay ? overlay->showTemplateInModal(kind, {}, false, false) : nullptr;
    if (!made) Vel::C::LOG_E("there is no place for the pages of help");
    return made ? made->get<CFunctionalTutorialManager>() : nullptr;
}

} // namespace

// A page counts as seen before it shows, so that no broken one comes again and again.
void CSceneManager::ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG flag, bool forceShow) {
    // Seen features are joined as bits: with 5 seen, flag 2 gives 7 and is saved and shown, while
    // flag 4 leaves 5 and returns unless forced.
    const int64_t seen = CSave::I()->GetFunctionalTutorialFlag(), all = seen | int64_t(flag);
    if (all == seen && !forceShow) return;
    if (all != seen) CSave::I()->SaveFunctionalTutorialFlag(all);
    if (auto* help = placeHelp(FunctionalTutorialTemplate)) help->Show(flag);
}

void CSceneManager::ShowEventTutorialHelp(const Text& eventId, EVENT_TUTORIAL_POS pos, bool forceShow) {
    const bool isSeen = CSave::I()->ISEventTutorialRead(eventId, pos);
    if (isSeen && !forceShow) return;
    // A page forced a second time is shown without being saved again.
    if (!isSeen) CSave::I()->SaveEventTutorialFlag(eventId, pos);
    if (auto* help = placeHelp(FunctionalTutorialTemplate)) help->Show(eventId, pos);
}

void CFunctionalTutorialManager::Show(FUNCTIONAL_TUTORIAL_FLAG feature) {
    // A feature without pictures is not tracked either.
    if (!show(CResource::I()->GetFunctionalTutorialSprites(feature))) return;
    const auto token = TOKENS.find(feature);
    if (token != TOKENS.end()) engine::Device::track({token->second});
}

void CFunctionalTutorialManager::Show(const std::string& eventId, EVENT_TUTORIAL_POS place) {
    show(CResource::I()->GetEventTutorialSprites(eventId, place));
}

bool CFunctionalTutorialManager::show(std::vector<engine::SpritePtr> pages) {
    images = std::move(pages);
    if (images.empty()) {
        object().destroyLater();
        return false;
    }
    object().setActive(true);
    turnTo(0);
    return true;
}

// Needs at least one page, or the bounds for clamp would be reversed. Of three pages, 0 has only
// Next, 1 has Back and Next, and 2 has Back and Close; a single page has only Close.
void CFunctionalTutorialManager::turnTo(int page) {
    const int last = int(images.size()) - 1;
    displayCount = std::clamp(page, 0, last);
    BackButton->setActive(displayCount > 0);
    NextButton->setActive(displayCount < last);
    CloseButton->setActive(displayCount == last);
    auto& picture = *Image->get<engine::Image>();
    picture.sprite = images[size_t(displayCount)];
    picture.setNativeSize();
}

void CFunctionalTutorialManager::Close() {
    object().destroyLater();
}
