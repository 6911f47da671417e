/*
 * Shows one unit out of a ring of cards and lets it sway, speak, swell at a touch and slide on at
 * a flick. charaIndex picks the card; setMyPageCharacter turns it into a picture and asks for its
 * voice lines, whose arrival brings the notice or the greeting. onSceneActiveBefore sets the
 * picture before the screen comes in, and onSceneActiveAfter does the rest. In a flick character2
 * takes over the old unit while character1 brings the new one.
 */
#include "home/CHomeManager.h"

#include "data/CData.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Canvas.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;
using engine::Vec3;

namespace {

constexpr float CHARA_DISTANCE = 13.34f; // at least
// Used as the time that the slide takes, so a larger value makes it slower.
constexpr float SWIPE_SPEED = 0.5f;
// Three levels move apart from each other: the character itself slides, "image" is placed and
// scaled, and the renderer below it sways. Moving one of them leaves the other two as they are.
constexpr const char* PICTURE = "image/CharacterImageSpriteRenderer";
constexpr const char* FIRST_CARD = "00000010"; // of a player without decks

// The cards that take turns: the favourite one, then the party. One that is both has two turns.
std::vector<std::string> homeCharacters() {
    const CSave& save = *CSave::I();
    std::vector<std::string> cards;
    if (save.getCardData(save.GetFavoriteCardId())) cards.push_back(save.GetFavoriteCardId());
    // Without a valid party the first card stands in for it, after the favourite one if there is
    // one.
    if (!save.validateDeck(DECK_TYPE::QUEST)) {
        cards.push_back(FIRST_CARD);
    } else if (const auto* deck = save.getDeck(DECK_TYPE::QUEST, save.GetActiveDeckIndex(DECK_TYPE::QUEST))) {
        // "0" is an empty place in the party.
        for (const std::string& card : deck->cardIds)
            if (card != "0") cards.push_back(card);
    }
    return cards;
}

// A party may hold guests, whose cards are not the player's.
std::shared_ptr<CSaveCard> ownedCard(int index) {
    const auto cards = homeCharacters();
    // Null both for an index past the end and for a card that isn't the player's.
    // setMyPageCharacter tells the two apart by the index.
    return index < int(cards.size()) ? CSave::I()->getCardData(cards[size_t(index)]) : nullptr;
}

int ownedCharacters() {
    return int(std::ranges::count_if(
        homeCharacters(), [](const std::string& card) { return bool(CSave::I()->getCardData(card)); }));
}

} // namespace

CHomeManager* CHomeManager::I() {
    const CInnerManager* const screens = CInnerManager::I();
    // Can be null, so callers have to check.
    return screens && screens->Home ? screens->Home->get<CHomeManager>() : nullptr;
}

// --- coming and going ---

void CHomeManager::created() {
    // Kept as a flag because the greeting comes much later, when the voice lines are loaded.
    m_bPlayLoginVoice = CSceneManager::I()->getSceneParams()->has("fromTitle");
}

void CHomeManager::start() {
    liveInTheEvening();
    Object* const picture = character1->find(PICTURE);
    picture->setPosition({});
    const auto sway = [&](float height, Vel::Ease ease) {
        return Vel::MoveBy::create(picture, {0, height}, 10, ease);
    };
    // The three steps add up to nothing, 0.05 - 0.1 + 0.05, so the picture doesn't drift away
    // however often they repeat.
    runAction(Vel::Repeat::create(Vel::Sequence::create({sway(0.05f, Vel::Ease::BACK_IN),
        sway(-0.1f, Vel::Ease::BACK_OUT), sway(0.05f, Vel::Ease::BACK_IN)})));
}

// The lights of the background move.
void CHomeManager::liveInTheEvening() {
    Object* const lights = CEffectManager::I()->create(CEffectManager::BG, {}, object().find("evening"));
    if (auto* player = lights ? lights->getBelow<engine::AnimationPlayer>() : nullptr) player->play(0);
}

void CHomeManager::placeMainCharacters() {
    object().find("mainCharacters")->setPosition({0, 0, 5});
}

// The first one slides in with the screen, whoever stood there before.
void CHomeManager::onSceneActiveBefore() {
    placeMainCharacters();
    // In the tutorial the third card is shown.
    charaIndex = CSave::I()->isInTutorial() ? 2 : 0;
    // Just the picture, so that the right unit is seen while the screen slides in. Its voice waits
    // for onSceneActiveAfter.
    if (const auto card = ownedCard(charaIndex)) setImageToObject(*character1, card->tid);
}

void CHomeManager::onSceneDeactiveAfter() {
    placeMainCharacters();
}

void CHomeManager::onSceneActiveAfter() {
    // The routine waits a frame before it does anything, so homeUI below is set by the time a
    // notice may need it.
    run(setMyPageCharacter());
    if (Object* panel = GetHomeUI()) homeUI = panel->get<CHomeUI>();
    if (homeUI) homeUI->showHomeHeader(true);
    continueTutorial();
}

void CHomeManager::continueTutorial() {
    const TUTORIAL_FLAG stage = CSave::I()->GetTutorialFlag();
    if (stage == TUTORIAL_FLAG::FINISH) return;
    // At this stage the tutorial goes on over the menu; the others before FINISH have a scene of
    // their own.
    if (stage == TUTORIAL_FLAG::GACHA_DRAW)
        COverlayManager::I()->ShowTutorialUI();
    else
        CSceneManager::I()->showScene("tutorial", sceneParams({}));
}

void CHomeManager::UpdataHomeUI() {
    if (homeUI) homeUI->UpdateHomeUI();
}

// --- the unit ---

engine::Routine CHomeManager::setMyPageCharacter() {
    co_await engine::nextFrame();
    // With a card of the player's, the notice of new data waits for the voice lines. With no card
    // at this index nothing is loaded, so it is shown from here. A guest's card does neither.
    if (const auto card = ownedCard(charaIndex)) {
        setImageToObject(*character1, card->tid);
        UpdateCharacterVoiceList(card->tid); // it may greet at once, with another face
    } else if (charaIndex >= int(homeCharacters().size())) {
        showNoticeOfNewData();
    }
}

void CHomeManager::setImageToObject(Object& character, const std::string& unitId) {
    const CTCharacter* const unit = CData::I()->getCharacterData(unitId);
    Object* const picture = character.find(PICTURE);
    // An unknown unit leaves the former picture standing.
    if (!unit || !picture) return;
    picture->get<CharacterImageController>()->setResource(unit->cId2, CHARA_FACE::NORMAL);
    if (const CTCharacterImage* const place = CData::I()->getCharacterImageData(unit->cId2)) {
        const Vec3 scale = picture->scale();
        // Moves the picture's centre, scaled like the picture, to a fixed point, in hundredths. At
        // scale 1 a centre of (100, 300) gives (-100, 222 - 300) * 0.01 = (-1, -0.78). A unit
        // without a row keeps the place of the one before.
        picture->parent()->setPosition(
            Vec3{-scale.x * float(place->center_x), 222 - scale.y * float(place->center_y)} * 0.01f);
    }
}

void CHomeManager::FlickCharacter(FLICK flick) {
    if (flick == FLICK::LEFT) changeMainCharacter(1);
    if (flick == FLICK::RIGHT) changeMainCharacter(-1);
}

void CHomeManager::changeMainCharacter(int direction) {
    // A running slide swallows further flicks. Without a valid party there is nothing to turn
    // through.
    if (isSwitchingCharacter || !CSave::I()->validateDeck(DECK_TYPE::QUEST)) return;
    const int count = ownedCharacters();
    if (count < 2) return;
    isSwitchingCharacter = m_bAnimatingHomeCharacter = true;
    // A ring: with 4 units, one step back from 0 gives (0 - 1 + 4) % 4 = 3.
    charaIndex = (charaIndex + direction + count) % count;

    // On a wide canvas the fixed distance might not be enough, so the longer of the two ways
    // counts.
    const float outOfSight = std::max(CHARA_DISTANCE, engine::Canvas::slideWay() / CData::PIXEL_PER_UNIT);
    const Vec3 side{float(direction) * outOfSight, 0};
    character2->setActive(true);
    // m_strNowCharacterId still names the unit that leaves. It changes in setMyPageCharacter, a
    // frame later.
    setImageToObject(*character2, m_strNowCharacterId);
    character2->setPosition({});
    // For direction 1 the new unit comes in from the right and the old one leaves to the left, as
    // the finger did.
    character1->setPosition(side);
    runAction(Vel::Sequence::create({
        Vel::Spawn::create({
            Vel::MoveTo::create(character2, side * -1, SWIPE_SPEED, Vel::Ease::QUAD_OUT),
            Vel::MoveTo::create(character1, {}, SWIPE_SPEED, Vel::Ease::QUAD_OUT),
        }),
        Vel::SetActive::create(character2, false),
        Vel::Callback::create(this, [this] { isSwitchingCharacter = m_bAnimatingHomeCharacter = false; }),
    }));
    // Gives character1 its new picture in the next frame, when it already stands at the side.
    run(setMyPageCharacter());
}

void CHomeManager::TouchCharacter() {
    // Touches wait for a slide as well as for an earlier touch. A touch doesn't hold up a flick,
    // which looks at isSwitchingCharacter.
    if (m_bAnimatingHomeCharacter) return;
    m_bAnimatingHomeCharacter = true;
    playTouchCharacterVoice();
    Object* const image = character1->find("image");
    runAction(Vel::Sequence::create({
        Vel::ScaleTo::create(image, {1.1f, 1.1f, 1}, 0.2f, Vel::Ease::BACK_OUT),
        Vel::ScaleTo::create(image, {1, 1, 1}, 0.4f, Vel::Ease::BACK_OUT),
        Vel::Callback::create(this, [this] { m_bAnimatingHomeCharacter = false; }),
    }));
}

// --- its voice ---

void CHomeManager::UpdateCharacterVoiceList(const std::string& unitId) {
    const CTCharacter* const unit = CData::I()->getCharacterData(unitId);
    if (!unit) return;
    m_strNowCharacterId = unitId;
    m_strNowCId2 = unit->cId2;
    CData::I()->LoadCharacterHomeVoice(then([this] {
        if (!isRunning() || !CData::I()->isLoadedTemplateData("character_home_voice")) return;
        // Asks for the unit of this moment, not the one that started the loading: after a quick
        // flick the lines still fit the picture.
        m_HomeLoginVoices = CData::I()->getCharacterHomeVoiceData(m_strNowCId2, HV_FIRE::LOGIN);
        m_HomeTouchVoices = CData::I()->getCharacterHomeVoiceData(m_strNowCId2, HV_FIRE::TAP);
        // The notice takes the place of the greeting, which stays owed until the next time lines
        // are loaded.
        if (!showNoticeOfNewData()) playLoginCharacterVoice();
    }));
}

// Once after an update, in place of the greeting.
bool CHomeManager::showNoticeOfNewData() {
    // During the tutorial the flag is left alone, so the notice comes afterwards.
    if (!CSave::I()->IsDataVersionChanged() || CSave::I()->isInTutorial()) return false;
    if (homeUI) homeUI->showNoticePop();
    CSave::I()->BreakDataVersionFlag();
    return true;
}

void CHomeManager::playLoginCharacterVoice() {
    // A unit without a greeting doesn't use it up; the next one that has a line may still say it.
    if (!m_bPlayLoginVoice || m_HomeLoginVoices.empty()) return;
    m_bPlayLoginVoice = false;
    const CTCharacterHomeVoice& line = *m_HomeLoginVoices.front();
    speak(line);
    // The everyday ones may be heard again today.
    if (line.voice != "01" && line.voice != "02" && line.voice != "03")
        CSave::I()->savePlayedHomeVoiceList(line);
}

void CHomeManager::playTouchCharacterVoice() {
    if (m_HomeTouchVoices.empty()) return;
    // The counter is kept from unit to unit, and the new list may be shorter: at 3 with two lines
    // it starts again at 0.
    if (m_nTapVoiceSequence >= m_HomeTouchVoices.size()) m_nTapVoiceSequence = 0;
    speak(*m_HomeTouchVoices[m_nTapVoiceSequence]);
    m_nTapVoiceSequence = (m_nTapVoiceSequence + 1) % m_HomeTouchVoices.size();
}

void CHomeManager::speak(const CTCharacterHomeVoice& line) {
    CAudio& audio = *CAudio::I();
    // The face changes before the voice starts, so that the return to NORMAL, which ends a line,
    // comes last.
    ChangeFace(line.face);
    audio.playVoice(m_strNowCId2, line.voice, then([this] {
        if (isAlive()) ChangeFace(CHARA_FACE::NORMAL);
    }));
    // A line that is missing never ends.
    if (!audio.isSpeaking()) ChangeFace(CHARA_FACE::NORMAL);
}

void CHomeManager::ChangeFace(CHARA_FACE face) {
    character1->find(PICTURE)->get<CharacterImageController>()->ChangeFace(face);
}
