/*
 * Shows one stage of a unit in the picture book, with its best values, skills, profile and voices.
 * SetDetailData works out from the player's cards what may be seen and must come before start,
 * which draws the page. ShowPictureDetailStatus draws everything from characterId, so turning to
 * another stage means changing that id and drawing again. changeCount, the place among the stages,
 * and evoView, which decides between full colour and silhouette, are carried between those
 * drawings.
 */
#include "unit/book/CPictureBookDetailStatus.h"

#include "data/CData.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/lists/RarityStar.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

constexpr float FOOTER_HEIGHT = 110; // by which the back button sinks without a footer
// The last three voices are for players who own an evolved stage of the family.
constexpr int FIRST_VOICES = 6, ALL_VOICES = 9;
constexpr engine::Color SILHOUETTE{10 / 255.f, 10 / 255.f, 10 / 255.f};

// The back button is moved relative to where it is, so hiding and showing must alternate: hiding
// twice would sink it by 220.
void showBars(bool areShown) {
    COverlayManager& overlay = *COverlayManager::I();
    engine::Object& back = *CGlobalNavigation::I()->BackButton;
    if (areShown) {
        overlay.showHeader(COverlayManager::HOME, true);
        overlay.showFooter(COverlayManager::HOME, true);
    } else {
        overlay.hideBars(true);
    }
    back.setPosition(back.position() + engine::Vec3{0, areShown ? FOOTER_HEIGHT : -FOOTER_HEIGHT});
}

} // namespace

// Hides the bars for as long as the page is open. On leaving they return first, and then the
// caller's callback runs.
void openFullPage(engine::Object& page, engine::Callback<void()> left) {
    const auto leave = [left] {
        showBars(true);
        left();
    };
    CGlobalNavigation::I()->OpenPanel(
        *page.get<CCommonAction>(), CGlobalNavigation::none, {engine::nobody, leave});
    showBars(false);
}

// --- whose page it is ---

void CPictureBookDetailStatus::SetDetailData(const std::string& id, const CSaveCardList* ownCards) {
    characterId = id;
    // Only the pointer is kept, and owns reads through it later, so the list must outlive the
    // page. Null counts as owning nothing.
    m_Poss = ownCards;
    const CTCharacter* const unit = CData::I()->getCharacterData(id);
    const auto& stages = CData::I()->getEvolutioinList(unit ? unit->cId2 : id);
    evoVoice = std::ranges::any_of(stages, [this](const auto* stage) { return owns(stage->afterEvoId); });
    arrowView = evoVoice || owns(id);
    // Each row leads from one stage to the next, and changeCount is the number of steps taken. If
    // id is what the second row leads to, it is 2; a first stage is found in no row and gets 0.
    const auto reached = std::ranges::find(stages, id, &CTCharacterEvolution::afterEvoId);
    changeCount = reached == stages.end() ? 0 : int(reached - stages.begin()) + 1;
    Buttons->setActive(arrowView);
}

// Compares exact stages: owning the first stage does not count as owning the evolved one.
bool CPictureBookDetailStatus::owns(std::string_view unitId) const {
    return m_Poss && std::ranges::any_of(m_Poss->list, [&](const auto& card) { return card->tid == unitId; });
}

void CPictureBookDetailStatus::start() {
    ShowPictureDetailStatus();
}

// --- its first side ---

void CPictureBookDetailStatus::ShowPictureDetailStatus() {
    const CData& data = *CData::I();
    m_chara = data.getCharacterData(characterId);
    // A default unit stands in for an unknown id, so the helpers below can read it freely; they
    // look at m_chara where the difference shows.
    const CTCharacter unit = m_chara ? *m_chara : CTCharacter();
    showPicture(unit);
    showBadges(unit);
    // Values are asked for at the highest level and luck. Without such a record the plain table
    // row is shown.
    showValues(
        data.getCharacterDataForPicturebook(characterId, unit.max_level, unit.max_luck).value_or(unit));
    showSkills(unit);
    parts::write(object(), "name", m_chara ? unit.name : "--");
    parts::write(*Info, "Status/EXP", m_chara ? "MAX" : "");
    parts::write(*Info, "profile/prof", withLineBreaks(unit.profile));
    parts::write(*Info, "Status/CV/Name", unit.cv);
    parts::write(*Info, "Status/Illustrator/Name", unit.artist);
    // A step of 0 keeps voice 1 and only writes its title. It has to follow the reset, or the
    // title would still be that of the voice chosen before.
    voiceIndex = 1;
    turnVoice(0);
    showSide(false);
}

void CPictureBookDetailStatus::showPicture(const CTCharacter& unit) {
    // The small figure was made for the stage shown before. Once it is gone, OnPushChangeSDImage
    // makes a new one on demand, and the large picture is visible again.
    if (sdImage) sdImage->destroy(); // of another stage
    character->setActive(true);
    if (!CData::I()->getCharacterImageData(unit.resourceId)) return;
    auto& picture = *character->get<CharacterImageController>();
    picture.setResource(unit.resourceId, CHARA_FACE::NORMAL);
    picture.setColor(evoView ? engine::Color{} : SILHOUETTE);
    character->setPosition(CharacterImageController::centred(unit.resourceId));
}

void CPictureBookDetailStatus::showBadges(const CTCharacter& unit) {
    CResource& resource = *CResource::I();
    object().find("RareStar")->destroyChildren();
    if (m_chara) RarityStar::placeIn(*object().find("RareStar")).SetRarity(unit.id);
    // For an unknown unit each picture is cleared, whatever sprite was looked up for the default
    // one.
    const auto picture = [&](const char* part, engine::SpritePtr sprite) {
        parts::setPicture(object(), part, m_chara ? std::move(sprite) : nullptr);
    };
    picture("Rare", resource.getRaritySprite(unit.Rarity2()));
    picture("Element", resource.getElemnetSprite(unit.element, unit.weapon));
    picture("Movetype", resource.getMoveTypeIconSprite(unit.element, unit.move));
    picture("Info/MiddleIcon", resource.getCharaIconSprite(unit.cId));
    Info->find("MiddleIcon")->get<engine::Image>()->color = evoView ? engine::Color{} : SILHOUETTE;
    picture("Info/Status/SmallIcon", resource.getItemIcon(unit.fragmentId, CResource::normal));
    parts::write(*Info, "Status/Fragment", std::to_string(CSave::I()->GetHasItemNum(unit.fragmentId)));
}

void CPictureBookDetailStatus::showValues(const CTCharacter& best) {
    for (const auto& [part, value] : {std::pair("Lv", best.max_level), {"HP", best.hp}, {"Attack", best.atk},
             {"Defense", best.def}, {"MagicDefense", best.mdef}, {"Luck", best.max_luck}})
        parts::write(*Info, "Status/" + std::string(part), std::to_string(value));
}

void CPictureBookDetailStatus::showSkills(const CTCharacter& unit) {
    for (const auto& [part, id] : {std::pair("Attack", &unit.attack), {"Support", &unit.support},
             {"Mystery", &unit.mystery}, {"AllMystery", &unit.all_mystery}}) {
        const CTSkillData* const skill = CData::I()->getSkillData(*id);
        const auto icon =
            CResource::I()->getSkillIconSprite(skill ? skill->resourceId : "0", CResource::normal);
        const std::string place = "Status/Skill_" + std::string(part);
        parts::setPicture(*Info, place + "/icon", icon);
        // A skill place without an icon is hidden whole, not left as an empty frame.
        parts::show(*Info, place, icon != nullptr);
    }
}

void CPictureBookDetailStatus::ShowSKillDesc(int skillType) {
    if (!m_chara) return;
    // A place not listed here keeps "0". The numbers agree with those of the unit screen, without
    // the passive skills.
    std::string id = "0";
    switch (skillType) {
    case 1: id = m_chara->attack; break;
    case 2: id = m_chara->support; break;
    case 10: id = m_chara->mystery; break;
    case 20: id = m_chara->all_mystery; break;
    }
    CSceneManager::I()->ShowSkillDescDialog(id, 0);
}

// --- its second side ---

void CPictureBookDetailStatus::showSide(bool isProfile) {
    isProfile_ = isProfile;
    parts::show(*Info, "profile", isProfile);
    parts::show(*Info, "Status", !isProfile);
}

// Going back draws the whole page again, which also returns to the first voice and the large
// picture; going to the profile only switches the two parts.
void CPictureBookDetailStatus::OnPushArrow() {
    if (isProfile_)
        ShowPictureDetailStatus();
    else
        showSide(true);
}

// --- its pictures ---

// The first stage, the second, and so on, and then the first one again. A player may look forward to the
// second one; those after it stay dark until the last one is reached.
void CPictureBookDetailStatus::OnPushChangeImage() {
    if (!m_chara) return;
    const auto& stages = CData::I()->getEvolutioinList(m_chara->cId2);
    if (stages.empty()) return;
    // Two rows make three pictures, so changeCount runs 0, 1, 2 and back to 0.
    const int next = changeCount == int(stages.size()) ? 0 : changeCount + 1;
    // Uses changeCount before it is raised: the step from 0 to 1 takes what the first row leads
    // to. The first picture is the id from which that row starts.
    characterId = next == 0 ? stages.front()->id : stages[size_t(changeCount)]->afterEvoId;
    evoView = next < 2 || owns(stages.back()->afterEvoId);
    changeCount = next;
    ShowPictureDetailStatus();
}

// Switches between the large picture and the small figure. The figure is created at the first
// switch and afterwards only shown or hidden, until another stage is drawn.
void CPictureBookDetailStatus::OnPushChangeSDImage() {
    const bool showsFigure = character->isActiveSelf();
    if (showsFigure && !sdImage && m_chara) {
        sdImage = CResource::I()->getMapCharaObject(m_chara->move, m_chara->weapon, m_chara->resourceId, "");
        sdImage->setParent(MainImage.get());
        sdImage->setPosition({0, -250});
        sdImage->setScale({1, 1, 1});
        // The new object and its children must take over the layer of this page to be drawn with
        // it.
        sdImage->setLayerOfTree(object().layer());
    }
    character->setActive(!showsFigure);
    if (sdImage) sdImage->setActive(showsFigure);
}

// Clears the view for the picture until the next touch. The handler removes itself first, so it
// works once; the buttons come back only if arrowView allowed them before.
void CPictureBookDetailStatus::OnPushToggleUI() {
    const auto show = [this](bool isShown) {
        Info->setActive(isShown);
        Buttons->setActive(isShown && arrowView);
    };
    show(false);
    CEffectManager::I()->setOnTouch(then([show] {
        CEffectManager::I()->setOffTouch();
        show(true);
    }));
}

// --- its voices ---

void CPictureBookDetailStatus::playVoice() {
    // The voice id has two digits, the title in turnVoice three: index 3 plays 03 and reads
    // ボイス003.
    if (m_chara) CAudio::I()->playVoice(m_chara->cId2, Vel::formatNumber(voiceIndex, "00"));
}

void CPictureBookDetailStatus::turnVoice(int step) {
    const int count = evoVoice ? ALL_VOICES : FIRST_VOICES;
    // Wraps at both ends. With 6 voices, a step of -1 from 1 gives (0 - 1 + 6) % 6 + 1 = 6, and a
    // step of 1 from 6 gives 1. count is added because % would keep a negative sign, so a step
    // back may be no longer than count.
    voiceIndex = (voiceIndex - 1 + step + count) % count + 1;
    parts::write(
        *Info, "Status/voice/voiceTitle", m_chara ? "ボイス" + Vel::formatNumber(voiceIndex, "000") : "");
}
