// The quest map's icons: which quests are open, and how new ones appear.
#include "data/CData.h"
#include "data/Quest.h"
#include "data/Unit.h"
#include "engine/draw/SpriteRenderer.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "quest/map/CQuestMapManager.h"
#include "quest/map/QuestIcon.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LSPRButton.h"

#include <algorithm>

using engine::Object;
using engine::Vec3;

namespace {

constexpr float FIGURE_SCALE = 0.005f;
constexpr float ICON_DEPTH = -0.3f;
constexpr float AT_ONCE = -0.01f;
constexpr engine::Color NIGHT{0.55f, 0.38f, 0.57f}; // over the sea behind an event's map, where it is night

Vec3 figurePlace(const CTInQuestData& place) {
    return {place.x, place.y + 0.2f, -1.1f};
}

// Where the map has to be for the quest to be in the middle.
Vec3 mapPlace(const CTInQuestData& place) {
    return {-place.x, -place.y, -0.01f};
}

} // namespace

// --- which quests are open ---

void CQuestMapManager::checkProgress(const std::string& currentId) {
    if (currentMidmap != currentId) midMapParent->setMap(currentMidmap = currentId);
    CInnerManager::I()->mainBGOn->color = m_MidMapData->isEvent ? NIGHT : engine::Color();
    readProgress();
    if (questAllProgress.empty()) return askForRelease(currentId, true);
    findHighestDifficulty();
    if (!hasUnreleasedQuest()) return initializeMap();
    Vel::C::LOG("check unreleased quest");
    askForRelease(currentId, false);
}

void CQuestMapManager::readProgress() {
    Texts quests;
    for (const CTInQuestData& place : m_InMidMapData->quests) quests.push_back(place.id);
    questAllProgress = CSave::I()->GetQuestProgressAllByIds(quests);
}

// EXTRA is never the highest: it has a button of its own.
void CQuestMapManager::findHighestDifficulty() {
    if (questAllProgress.contains(NORMAL)) maxDifficulty = QUEST_DIFFICULTY::NORMAL;
    if (questAllProgress.contains(HARD)) maxDifficulty = QUEST_DIFFICULTY::HARD;
}

const CSave::Quests& CQuestMapManager::openQuests() const {
    static const CSave::Quests none;
    const CSave::Quests* quests = questAllProgress.find(NORMAL);
    return quests ? *quests : none;
}

bool CQuestMapManager::isOpen(std::string_view questId) const {
    return std::ranges::any_of(openQuests(), [&](const auto& quest) { return quest->questId == questId; });
}

// Whether a cleared quest leads to one that is closed.
bool CQuestMapManager::hasUnreleasedQuest() const {
    return std::ranges::any_of(openQuests(), [this](const auto& quest) {
        const auto* place = m_InMidMapData->questDictionary.find(quest->questId);
        return quest->clear && place &&
               !std::ranges::all_of((*place)->next, [this](const auto& next) { return isOpen(next); });
    });
}

void CQuestMapManager::askForRelease(const std::string& midmapId, bool isFirstVisit) {
    // The map's cover goes with the callback: when the server ends the game, nobody calls it, and the dialog
    // that says so lies below.
    const std::shared_ptr<void> cover(nullptr, [](void*) {
        COverlayManager* const overlay = COverlayManager::I();
        if (overlay && overlay->allLoading) overlay->hideAllLoading();
    });
    const CNetwork::Gives<std::optional<Texts>> answered =
        then([this, isFirstVisit, cover](int result, const std::optional<Texts>& released) {
            if (object().isActive()) endRelease(result, released.value_or(Texts()), isFirstVisit);
        });
    // At the first visit the map is still covered.
    CNetwork::I()->CheckRelease(midmapId, isFirstVisit ? answered : underLoading(answered));
}

void CQuestMapManager::endRelease(int result, const Texts& released, bool isFirstVisit) {
    readProgress();
    if (!isFirstVisit || !questAllProgress.empty()) return initializeMap(released);

    const auto home = then([](int) { CInnerManager::OpenScreen("home"); });
    COverlayManager::I()->hideAllLoading();
    if (result == NET_TRANSPORT_FAILED)
        CSceneManager::I()->showSingleDialog(
            CNetwork::NETWORK_ERROR_TITLE, CMSG::F(CNetwork::NETWORK_ERROR_MESSAGE, result), home);
    else
        CSceneManager::I()->showSingleDialog("未解放クエスト", "まだプレイすることができません", home);
}

// --- the map ---

void CQuestMapManager::initializeMap(const Texts& newRelease) {
    CAudio::I()->playBGM(m_MidMapData->bgm, true, true);
    resetMap();
    placeFigure();
    object().setPosition({});

    // Nothing is touched while new quests appear.
    const auto steps = Vel::Sequence::create({Vel::Callback::create(this, [] {
        COverlayManager::I()->hideAllLoading();
        CEffectManager::I()->setOnTouch({});
    })});
    const CTInQuestData* start = nullptr; // where the figure stands before it walks to what is new
    const CTInQuestData* newest = nullptr;
    for (const CTInQuestData& place : m_InMidMapData->quests) {
        if (!isOpen(place.id) || place.battles.empty()) continue;
        addIcon(place);
        if (std::ranges::find(newRelease, place.id) != newRelease.end())
            steps->addAction(makeReleaseAnimation(*icons.back(), place));
        else if (!start || start->id != CSave::I()->GetLastQuestId())
            start = &place; // the last one played; the newest when the player comes from an event's map
        newest = &place;
    }
    if (newest) {
        showPictureOfLastIcon(newest->id);
        standAt(start ? *start : *newest);
    }

    steps->addAction(Vel::Callback::create(this, [this, isSame = newRelease.empty()] {
        CEffectManager::I()->setOffTouch();
        const SceneParamsRef back = CSceneManager::I()->getSceneParams();
        CSceneManager::I()->ResetSceneParams(); // they act once
        if (isSame && back->has("questId"))
            SelectMidMapIcon(back->text("questId"), back->text("battleId", "0"));
        CSceneManager::I()->ShowMissionCompleteNotice();
    }));
    runAction(steps);
}

void CQuestMapManager::resetMap() {
    for (const auto& icon : icons)
        if (icon) icon->destroy();
    icons.clear();
    if (animationChild) animationChild->destroy();
}

void CQuestMapManager::placeFigure() {
    const auto card = CSave::I()->getCardData(CSave::I()->GetFavoriteCardId());
    const CTCharacter* unit = card ? CData::I()->getCharacterData(card->tid) : nullptr;
    if (!unit) return;
    animationChild = CResource::I()->getMapCharaObject(unit->move, unit->weapon, unit->resourceId, "0");
    if (!animationChild) return;
    animationChild->setParent(&midMapParent->object());
    animationChild->setScale({FIGURE_SCALE, FIGURE_SCALE, FIGURE_SCALE});
}

void CQuestMapManager::addIcon(const CTInQuestData& place) {
    Object& icon = *midMapIcon.make(&midMapParent->object(), {place.x, place.y, ICON_DEPTH});
    icon.setName(place.id);
    icon.get<QuestIcon>()->SetMidmapIcon(place.id);
    icon.get<LSPRButton>()->OnTap.add(this, [this, id = place.id] { SelectMidMapIcon(id, "0"); });
    icons.push_back(&icon);
}

void CQuestMapManager::standAt(const CTInQuestData& place) {
    if (animationChild) animationChild->setPosition(figurePlace(place));
    midMapParent->setPos(mapPlace(place), false);
}

// The icon grows out of the map, and the favourite unit walks to it.
Vel::NodeRef CQuestMapManager::makeReleaseAnimation(Object& icon, const CTInQuestData& place) {
    constexpr auto EASE = Vel::Ease::QUAD_INOUT;
    Object* const piece = icon.get<QuestIcon>()->Piece.get();
    const Vec3 fullSize = icon.scale(); // smaller on an event's map
    icon.setScale({0, 0, 0});
    piece->get<engine::SpriteRenderer>()->color = engine::Color{1, 1, 1, 0};
    return Vel::Sequence::create({
        Vel::Callback::create(this, [this, &place] { midMapParent->setPos(mapPlace(place), true, AT_ONCE); }),
        Vel::Wait::create(0.5f),
        Vel::Spawn::create(
            {Vel::ScaleTo::create(&icon, fullSize, 1, EASE), Vel::FadeTo::create(piece, 1, 1, EASE)}),
        Vel::MoveTo::create(animationChild, figurePlace(place), 0.5f),
        Vel::Callback::create(
            this, [this, &place] { CSave::I()->SetLastQuestId(place.id, int(currentDifficulty)); }),
        Vel::Wait::create(0.5f),
    });
}

// The map may change as the player gets on.
void CQuestMapManager::showPictureOfLastIcon(const std::string& questId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    if (!quest || quest->mapId == "0") return;
    midMapParent->setMap(quest->mapId);
    midMapParent->setEffect(quest->mapEffectId);
}
