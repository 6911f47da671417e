/*
 * Plays the banner for a won or lost battle and, in ToNextView, tells the battle's ending which it
 * was. win or lose has to be called before start, which picks the pictures and the word's movement
 * by that choice; without a call it shows a loss. The course ends by making the button usable.
 */
#include "battle/view/result/CBattleWinLoseView.h"

#include "battle/CBattleInnerManager.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using Vel::Ease;

void CBattleWinLoseView::start() {
    bg->sprite = m_bWin ? winBG : loseBG;
    text->sprite = m_bWin ? winText : loseText;
    runAction(Vel::Sequence::create({
        Vel::FadeTo::create(&bg->object(), 1, 0.3f),
        m_bWin ? winWord() : loseWord(),
        Vel::Wait::create(1),
        Vel::Callback::create(this, [this] { button->setInteractable(true); }),
    }));
}

// Falls into its place and bounces.
Vel::NodeRef CBattleWinLoseView::winWord() {
    engine::Object* const word = &text->object();
    // The word is first lifted by 40 in no time, so the fall of 40 ends where it stood. The fade
    // takes 0.5 s against 0.3 s for the fall, so the bounce back to size 1 waits for the fade.
    return Vel::Sequence::create({
        Vel::MoveBy::create(word, {0, 40, 0}, 0),
        Vel::Spawn::create({
            Vel::MoveBy::create(word, {0, -40, 0}, 0.3f, Ease::CUBE_OUT),
            Vel::ScaleTo::create(word, {1.3f, 1.3f, 1}, 0.3f, Ease::CUBE_OUT),
            Vel::FadeTo::create(word, 1, 0.5f),
        }),
        Vel::ScaleTo::create(word, {1, 1, 1}, 0.3f, Ease::BOUNCE_OUT),
    });
}

// Rises slowly.
Vel::NodeRef CBattleWinLoseView::loseWord() {
    engine::Object* const word = &text->object();
    // The same offset the other way: down 40 at once, then back up in 0.7 s.
    return Vel::Sequence::create({
        Vel::MoveBy::create(word, {0, -40, 0}, 0),
        Vel::Spawn::create({
            Vel::MoveBy::create(word, {0, 40, 0}, 0.7f, Ease::CUBE_OUT),
            Vel::FadeTo::create(word, 1, 0.7f),
        }),
    });
}

void CBattleWinLoseView::ToNextView() {
    BattleEnd& ending = CBattleInnerManager::I()->ending;
    m_bWin ? ending.EndWinView() : ending.EndLoseView();
    runAction(Vel::Sequence::create(
        {Vel::Wait::create(0.1f), Vel::Callback::create(this, [this] { object().destroy(); })}));
}
