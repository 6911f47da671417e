// What the guide teaches at each stage, step by step. A step lights a button, a tile or a unit itself, so
// that it is right wherever the screen has that.
#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "battle/view/CBattleFooter.h"
#include "deck/TutorialGuest.h"
#include "engine/ui/Button.h"
#include "engine/ui/Place.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "tutorial/CTutorialManager.h"

using engine::Object;
using engine::Rect;
using engine::Vec2;
using Battle = BattleState::PHASE;

namespace {

using Box = std::optional<TutorialProgram::Box>;
using Action = std::function<void()>;

// --- places ---

Rect onScreen(const Object& object, Rect own) {
    const Vec2 from = screenPoint(object, {own.x, own.y});
    const Vec2 to = screenPoint(object, {own.x + own.w, own.y + own.h});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Box buttonAt(const std::string& path) {
    const Object* const found = Object::findAnywhere(path);
    auto* const button = found ? found->getBelow<engine::Button>() : nullptr;
    if (!button) return {};
    return {{onScreen(button->object(), button->object().rect()), button}};
}

// From the lower left tile to the upper right one.
Box tiles(TilePos from, TilePos to) {
    const CBattleInnerManager* const battle = CBattleInnerManager::I();
    if (!battle) return {};
    const Rect place{float(from.x) * TILE, float(from.y) * TILE, float(to.x - from.x + 1) * TILE,
        float(to.y - from.y + 1) * TILE};
    return {{onScreen(*battle->TilesParent, place)}};
}

Box enemy() {
    const CBattleInnerManager* const battle = CBattleInnerManager::I();
    const auto enemies = battle ? battle->m_EnemyTeam.living() : std::vector<Combatant*>();
    return enemies.empty() ? Box() : tiles(enemies.front()->tilePosition, enemies.front()->tilePosition);
}

Box field() {
    const CBattleInnerManager* const battle = CBattleInnerManager::I();
    if (!battle) return {};
    return {{onScreen(battle->object(), {-3.35f, -3.95f, 6.7f, 9.3f})}};
}

// --- kinds of steps ---

TutorialProgram story(std::string id, Action ended = {}) {
    return {.scenarioId = std::move(id), .callback = std::move(ended)};
}

// Until something else goes on: the battle, or the way to another screen.
TutorialProgram wait() {
    return {};
}

TutorialProgram watch() {
    return {.box = field};
}

TutorialProgram drag(TilePos from, TilePos to, TutorialProgram::Gesture gesture) {
    return {.box = [from, to] { return tiles(from, to); }, .gesture = gesture};
}

TutorialProgram tap(std::string button, Action tapped = {}) {
    return {.box = [button = std::move(button)] { return buttonAt(button); },
        .gesture = TutorialProgram::TAP,
        .callback = std::move(tapped)};
}

BattleTutorial& battle() {
    return CBattleInnerManager::I()->tutorial;
}

// The battle goes on with a phase, and the guide with the next step.
Action goOn(CTutorialManager* guide, Battle phase, Action prepare = {}) {
    return [guide, phase, prepare = std::move(prepare)] {
        if (prepare) prepare();
        battle().SetPhase(phase);
        guide->ShowNext();
    };
}

} // namespace

CTutorialManager::Program CTutorialManager::createTutorialProgram() {
    switch (CSave::I()->GetTutorialFlag()) {
    case TUTORIAL_FLAG::BATTLE1: return firstBattle();
    case TUTORIAL_FLAG::DECK: return deckLesson();
    case TUTORIAL_FLAG::BATTLE2: return secondBattle();
    case TUTORIAL_FLAG::GACHA_DRAW: return wayToGacha();
    case TUTORIAL_FLAG::GACHA_DRAW2: return firstDraw();
    case TUTORIAL_FLAG::GACHA_RESULT: return drawResult();
    default: return {};
    }
}

// A unit walks, another one strikes; then the enemy does, and the answer is a mystery.
CTutorialManager::Program CTutorialManager::firstBattle() {
    const auto dragsOnly = [] { battle().SetTapInteraction(false); };
    const auto nextWay = [] { battle().incrementStep(); };
    const auto readyMystery = [] {
        battle().SetFocus(1);
        battle().TutorialMysteryReady(1);
        battle().SetTapInteraction(true);
    };
    return {
        story("t_b_1_1", goOn(this, Battle::USER_TURN_INIT, dragsOnly)), // what the player is to do
        wait(),                                                          // for the turn
        drag({2, 0}, {2, 3}, TutorialProgram::DRAG_UP),                  // a walk
        story("t_b_1_2", goOn(this, Battle::USER_TURN, nextWay)),        //
        drag({3, 1}, {3, 4}, TutorialProgram::DRAG_UP),                  // onto the enemy
        watch(),                                                         // the fight
        story("t_b_1_3", goOn(this, Battle::USER_TURN_END)),             //
        watch(),                                                         // the enemy's turn
        story("t_b_1_4", goOn(this, Battle::USER_TURN, readyMystery)),   //
        tap("LeftStatus/Single/mysteryCount"),                           // begins to aim
        {.box = enemy, .gesture = TutorialProgram::TAP},                 // twice
        watch(),                                                         // the mystery
        story("t_b_1_5", goOn(this, Battle::USER_CHECK_RESULT)),         //
        wait(),                                                          // for the result
        story("t_b_1_6"),                                                //
        wait(),                                                          // until the player leaves it
    };
}

// The guest gets the first place, and a weapon.
CTutorialManager::Program CTutorialManager::deckLesson() {
    const auto guest = tutorialGuest();
    const auto piece = tutorialPiece();
    return {
        story("t_d_1"),                                             //
        tap("Units/1/character"),                                   // opens the list of units
        tap("Unit" + (guest ? guest->id : "")),                     //
        tap("GlobalNavigation/BackButton"),                         //
        story("t_d_2"),                                             //
        tap("Units/1/equip"),                                       // opens that of equipment
        tap("Equip" + (piece ? piece->id : "")),                    //
        tap("GlobalNavigation/BackButton"),                         //
        story("t_d_3"),                                             //
        tap("sortie/sortie", [this] { record("tutorial_deck_"); }), //
        wait(),                                                     // for the answer
    };
}

// Two units change places, and all together strike at once.
CTutorialManager::Program CTutorialManager::secondBattle() {
    const auto chargeAll = [this] {
        battle().ChargeAllMyteryCount();
        runAction(CBattleFooter::I()->changeAllmysteryCount());
    };
    return {
        story("t_b_2_1", goOn(this, Battle::USER_TURN_INIT)),       //
        wait(),                                                     // for the turn
        tap("battle/formation"),                                    //
        story("t_b_2_2"),                                           //
        drag({2, 1}, {2, 2}, TutorialProgram::DRAG_DOWN),           // the two change places
        story("t_b_2_3", goOn(this, Battle::USER_TURN, chargeAll)), //
        tap("mystery/AllMystery"),                                  //
        watch(),                                                    //
        story("t_b_2_4", goOn(this, Battle::USER_CHECK_RESULT)),    //
        wait(),                                                     // for the result
        story("t_b_2_5"),                                           //
        wait(),                                                     // until the player leaves it
    };
}

CTutorialManager::Program CTutorialManager::wayToGacha() {
    // The switch may be refused. The guide goes with the screen that is left.
    const auto leave = [this] {
        if (CInnerManager::I()->GetCurrentSceneName() != "gacha") return;
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::GACHA_DRAW2);
        COverlayManager::I()->SetFooterDisabled();
        ShowNext();
    };
    return {story("t_g_1"), tap("home/gacha", leave), wait()};
}

CTutorialManager::Program CTutorialManager::firstDraw() {
    const auto draw = [this] {
        COverlayManager::I()->SetFooterEnabled();
        ShowNext();
    };
    return {story("t_g_2"), tap("Btns/Btn1", draw), wait()};
}

CTutorialManager::Program CTutorialManager::drawResult() {
    return {story("t_g_r", [this] { record("tutorial_end_"); }), wait()};
}
