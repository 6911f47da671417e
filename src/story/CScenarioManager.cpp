// How a story begins, goes from command to command, shows its lines, and ends.
#include "story/CScenarioManager.h"

#include "data/CData.h"
#include "engine/Numbers.h"
#include "engine/Time.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/Panel.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "story/ScenarioLine.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/text/ruby_text.h"

#include <algorithm>

namespace {

constexpr float DEFAULT_FLOWING_MESSAGE_ONE_TEXT = 0.5f, DEFAULT_FLOWING_MESSAGE_WAIT = 1.5f;
constexpr float COVER_TIME = 0.3f; // for what covers the change into the story and out of it

// The first-play story of the player's stage.
std::string storyOfStage() {
    switch (CSave::I()->GetTutorialFlag()) {
    case TUTORIAL_FLAG::SCENARIO1: return "t1";
    case TUTORIAL_FLAG::SCENARIO2: return "t2";
    case TUTORIAL_FLAG::SCENARIO3: return "t3";
    // At any other stage the id remains "0".
    default: return "0";
    }
}

} // namespace

void CSceneManager::ShowScenario(const Text& scenarioId, bool isTutorial, Hidden endCallback) {
    static constexpr Panel story{"story/player", Panel::MODAL, Panel::ACTIVE};
    if (engine::Object* screen = story())
        screen->get<CScenarioManager>()->Initialize(scenarioId, isTutorial, endCallback);
}

// --- the beginning ---

void CScenarioManager::Initialize(Text scenarioId, bool isTutorial, Ended callback) {
    CResource::I()->startReserveUnloadAsset();
    id = std::move(scenarioId);
    endCallback = std::move(callback);
    // Outside the tutorial nothing is fetched: prepare reads the script that is already in the
    // buffer.
    if (!isTutorial) return prepare();
    if (id == "0")
        id = storyOfStage();
    else
        screen->setActive(false); // a guide speaks over the screen that it explains
    fetch();
}

void CScenarioManager::fetch() {
    CNetwork::I()->GetScenarioData(id, underLoading(then([this](int result) {
        // The reply can come after the story's object is gone.
        if (!isAlive()) return;
        if (result == NET_OK) return prepare();
        CSceneManager::I()->tellAndReturnToTitle(
            "通信エラー", "シナリオデータの取得に失敗しました\r\nタイトルに戻ります");
    })));
}

// Reads the script, sets up the stage and plays up to the first command that waits. A text that is
// no script leaves no nodes, and the story then ends at once through EndConversation.
void CScenarioManager::prepare() {
    m_conversationData = CData::I()->getScenarioData(id);
    CAudio::I()->UpdateVolume();
    charaParents[1]->setPosition({0, 0, 50});
    charaParents[2]->setPosition({-200, 0, 50});
    charaParents[3]->setPosition({200, 0, 50});
    // Touch stays off until waitForTap turns it on with the first line.
    setEnableTouch(false);
    Header->setActive(true);
    CMSG::getTextEndIcon(false);

    const auto sway = [&](float y) {
        return Vel::MoveBy::create(next_indicate_icon, {0, y, 0}, 0.2f, Vel::Ease::BACK_IN);
    };
    // The two moves cancel out, -5 and then +5, so the icon does not drift however often they
    // repeat.
    runAction(Vel::Repeat::create(Vel::Sequence::create({sway(-5), sway(5)})));
    runAction(Vel::Sequence::create(
        {Vel::FadeTo::create(screen, 0, COVER_TIME), Vel::SetActive::create(screen, false)}));
    // Has to be set before the call below, which does nothing in a story that has not begun.
    m_bConversationStart = true;
    ShowNextNode();
}

// --- from command to command ---

const CScenarioManager::Command CScenarioManager::COMMANDS[] = {
    {"message", &CScenarioManager::showMessage},
    {"name_input", &CScenarioManager::inputName},
    {"s1", &CScenarioManager::_setSelect},
    {"s2", &CScenarioManager::_setSelect},
    {"s3", &CScenarioManager::_setSelect},
    {"select", &CScenarioManager::_showSelect},

    {"chara", &CScenarioManager::_setChara},
    {"PluralChara", &CScenarioManager::_setPluralChara},
    {"face", &CScenarioManager::_setFace},
    {"body", &CScenarioManager::_setBody},
    {"move", &CScenarioManager::_charaMove},
    {"Rmove", &CScenarioManager::_charaResetMove},
    {"slide", &CScenarioManager::_setSlide},
    {"zoom", &CScenarioManager::_setZoom},
    {"un", &CScenarioManager::_setUnn},
    {"pyon", &CScenarioManager::_setPyon},
    {"layer", &CScenarioManager::_setLayer},
    {"layer2", &CScenarioManager::_setAllLayer},

    {"bg", &CScenarioManager::_setBG},
    {"image", &CScenarioManager::_setImage},
    {"still", &CScenarioManager::_setStill},
    {"fade", &CScenarioManager::_setFade},
    {"quake", &CScenarioManager::_setQuake},
    {"effect", &CScenarioManager::_setEffect},
    {"Massage", &CScenarioManager::_setMassage},
    {"Text", &CScenarioManager::_setText},
    {"font", &CScenarioManager::_setFontSize},
    {"wait", &CScenarioManager::_setWait},
    {"header", &CScenarioManager::_setHeader},
    {"inline", &CScenarioManager::_setInline},
    {"skip_button", &CScenarioManager::_setSkipButton},
    {"music", &CScenarioManager::_setMusic},
    {"vo", &CScenarioManager::_setVoice},
    {"cvo", &CScenarioManager::_setCharaVoice},
};

// Taps, auto play, finished steps and given answers all come through here. It plays commands in
// one go until one of them waits, and ends the story after the last.
void CScenarioManager::ShowNextNode() {
    if (!m_bConversationStart || waitsFor_ == ANSWER) return;
    showMessageWindow();
    // While a line is still flowing, this call only completes it; the next one moves on.
    if (m_bFlowingMessage) return endLine();

    CMSG::getTextEndIcon(false);
    // Until a command asks for a tap, frame counts no time and auto play rests.
    waitsFor_ = ACTION;
    // The index moves on before the command is played, so a command sees the place of its
    // successor. goOnAfter relies on that.
    while (m_conversationData && m_nNowNodeIndex < m_conversationData->nodes.size())
        if (play(m_conversationData->nodes[m_nNowNodeIndex++]) == WAITS) return;
    EndConversation();
}

CScenarioManager::Flow CScenarioManager::play(Node node) {
    const auto command = std::ranges::find(COMMANDS, node.command, &Command::word);
    // A word that is not in COMMANDS is passed over. Case counts: "Text" is a command, "text" is
    // not.
    return command == std::end(COMMANDS) ? GOES_ON : (this->*command->play)(node);
}

CScenarioManager::Flow CScenarioManager::goOnAfter(
    std::vector<Vel::NodeRef> steps, std::function<void()> end) {
    // Remembers the place at which the story waits. If node 7 started the steps, here is 8; when a
    // tap has since led on to 9, the callback still runs end but does not advance the story a
    // second time.
    steps.push_back(Vel::Callback::create(this, [this, end, here = m_nNowNodeIndex] {
        if (end) end();
        if (here == m_nNowNodeIndex) ShowNextNode(); // else a tap was quicker, and the line there stays
    }));
    runAction(Vel::Sequence::create(std::move(steps)));
    return WAITS;
}

CScenarioManager::Flow CScenarioManager::waitForTap() {
    waitsFor_ = TAP;
    // Counted anew for each line, so time spent on the last one does not shorten this one.
    m_fFlowingMessageTimer = 0;
    setEnableTouch(true);
    return WAITS;
}

// None for a text that is no number; each caller decides what the command does then.
std::optional<int> CScenarioManager::number(const Text& argument) {
    const auto number = engine::parseNumber<int>(argument);
    if (!number) Vel::C::LOG_E("story: \"" + argument + "\" is no number");
    return number;
}

// A slip in a script must not hold the player for hours.
std::optional<float> CScenarioManager::duration(const Text& milliseconds) {
    const auto time = number(milliseconds);
    // In seconds, from 0 to 60: "1500" gives 1.5, "-5" gives 0 and "90000" gives 60.
    return time ? std::optional(float(std::clamp(*time, 0, 60'000)) / 1000) : std::nullopt;
}

// Null when the argument is no number or names no slot, so callers must check before they use it.
CScenarioManager::Object* CScenarioManager::slot(const Text& argument) const {
    const auto index = number(argument);
    if (!index) return nullptr;
    if (*index >= 0 && *index < int(charaParents.size())) return charaParents[size_t(*index)].get();
    Vel::C::LOG_E("story: nobody can stand at " + argument);
    return nullptr;
}

// --- lines ---

CScenarioManager::Flow CScenarioManager::showMessage(Node node) {
    // A message without text asks for one more tap: the line before stays, and the log gets no
    // entry.
    if (node.value.empty()) return waitForTap();
    // The log keeps the command itself, since CScenarioLog breaks its lines differently and reads
    // it again.
    m_LogData.push_back(node);
    const ScenarioLine line = readScenarioLine(node.value, "   \n");
    tintSpeakers(line.speaker);
    nameText->text = line.name;
    message = line.text;
    messageText->text = messageText->object().get<ruby_text>()->rubyUpdate(message);
    m_fFlowingMessagePerOneText = DEFAULT_FLOWING_MESSAGE_ONE_TEXT;
    m_bFlowingMessage = true;
    return waitForTap();
}

// The code's digits are the slots of those who speak; the others stand in the shade. 0 and 1000 are nobody,
// and an unknown code leaves all as they are.
void CScenarioManager::tintSpeakers(const Text& speaker) {
    static constexpr engine::Color DisableColor{0.4f, 0.4f, 0.4f, 1}, EnableColor{1, 1, 1, 1};
    // A text that is no number becomes -1, which is not among the codes below.
    const int code = engine::parseNumber<int>(speaker).value_or(-1);
    if (!std::ranges::count(std::initializer_list<int>{0, 1000, 1, 2, 3, 12, 13, 23, 123}, code)) return;
    // 1000 must become empty, or its digit 1 would light up slot 1. With 13, slots 1 and 3 are lit
    // and 2 is shaded; 0 matches no slot.
    const Text speaking = code == 1000 ? "" : std::to_string(code);
    for (const char slot : {'1', '2', '3'})
        charaParents[size_t(slot - '0')]->getBelow<CharacterImageController>()->setColor(
            speaking.find(slot) == Text::npos ? DisableColor : EnableColor);
}

float CScenarioManager::getTextSpeed() const {
    const float base = m_fFlowingMessagePerOneText;
    // A twentieth of the time remains at full speed: with a base of 0.5, a setting of 0 gives 0.5
    // seconds, and 1 gives 0.025.
    return base * 0.05f + base * 0.95f * float(1 - CSave::I()->m_localSave->GetTextSpeed());
}

float CScenarioManager::getAutoWaitTime() const {
    if (!m_bAuto) return 0;
    // From 3 seconds at a setting of 0 down to 1.5 at 1, on top of the text's own time.
    return DEFAULT_FLOWING_MESSAGE_WAIT +
           DEFAULT_FLOWING_MESSAGE_WAIT * float(1 - CSave::I()->m_localSave->GetAutoSpeed());
}

void CScenarioManager::frame() {
    Action::frame();
    if (!m_bConversationStart) return;
    next_indicate_icon->setActive(CMSG::nowTextEnd());
    if (CMSG::changeTextEnd()) next_indicate_icon->setPosition({696, 0, 0});

    if (waitsFor_ != TAP) return;
    // Compared before this frame's time is added, so a new line stands for at least one frame.
    const bool isTimeOver = m_fFlowingMessageTimer >= getTextSpeed() + getAutoWaitTime();
    m_fFlowingMessageTimer += engine::Time::frameStep();
    // Must come before the auto step: with the line ended, ShowNextNode goes on to the next
    // command instead of merely completing this one.
    if (m_bFlowingMessage && isTimeOver) endLine();
    // Auto play also lets a voice finish, however long the line has stood.
    if (m_bAuto && isTimeOver && !isVoicePlaying()) ShowNextNode();
}

void CScenarioManager::endLine() {
    m_bFlowingMessage = false;
    CMSG::getTextEndIcon(true);
}

bool CScenarioManager::isVoicePlaying() const {
    return CAudio::I()->voice->isPlaying();
}

// ShowNextNode calls this too, so a window that the player closed returns when the story goes on.
void CScenarioManager::showMessageWindow() {
    for (const auto& part : {messageBase, chr_Decoy, messageWindowCloseButton}) part->setActive(true);
    messageWindowOpenButton->setActive(false);
}

void CScenarioManager::TouchedScreen() {
    // A touch takes the story out of auto play. If the window was closed, the touch only brings it
    // back, and no line is passed unread.
    setAuto(false);
    if (messageBase->isActiveSelf())
        ShowNextNode();
    else
        showMessageWindow();
}

// --- the end ---

void CScenarioManager::EndConversation() {
    // Lets the end run once: a further call finds the flag cleared, so endCallback is not called
    // twice.
    if (!std::exchange(m_bConversationStart, false)) return;
    next_indicate_icon->setActive(false);
    CMSG::getTextEndIcon(false);
    Header->find("header/skip")->get<engine::Button>()->setInteractable(false);
    CAudio::I()->stopVoice(true);
    for (const int emotion : std::exchange(emotions_, {})) CEffectManager::I()->hideEffect(emotion, false);
    if (!CSave::I()->isInTutorial()) {
        CResource::I()->endReserveUnloadAsset();
        CResource::I()->ClearAssetBundle();
        CAudio::I()->playPreviousBGM();
    }
    endCallback();
    // The callback may have removed the story, and then there is nothing left to close.
    if (!isAlive()) return;
    const bool isOverScreen = !bgBase->isActiveSelf(); // which then stays in sight
    screen->setActive(!isOverScreen);
    // Over another screen the story itself fades away; otherwise the cover fades in above it. The
    // object is destroyed only after that, as the fade runs on it.
    const auto close = isOverScreen ? Vel::FadeTo::create(&object(), 0, COVER_TIME)
                                    : Vel::FadeTo::create(screen, 1, COVER_TIME);
    runAction(Vel::Sequence::create({close, Vel::Callback::create(this, [this] { object().destroy(); })}));
}
