/*
 * Plays short scripts through the story screen of a running game and watches lines, characters,
 * questions and sound. A test hands its nodes to play(), which opens the story above the debug
 * scene, then lets time go by with pass() and touches the stage or calls the buttons' methods.
 * Much of it is about two things that want to lead on at once, such as a tap and a pause that
 * still runs: the story may go on only one step. The last tests feed it bad scripts and late or
 * refused replies, which must not hold the player up.
 */
#include "engine/draw/Image.h"
#include "engine/text/Markup.h"
#include "engine/ui/InputField.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CAudio.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "story/CScenarioManager.h"
#include "support/InstallBundle.h"
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"
#include "support/Wave.h"
#include "toolkit/CMSG.h"

using namespace engine;

namespace {

// Plays scripts over an empty scene: each node as {word, value, value2, ...}.
struct StoryTest : RunningGame {
    using Script = std::vector<std::vector<std::string>>;
    // Counts the callbacks at the end of a story, so that a second one shows as well as none.
    int ends = 0;
    Ref<CScenarioManager> story;

    void SetUp() override {
        RunningGame::SetUp();
        CSave::I()->m_save.name = "アリス";
        open("debug");
    }

    void playText(const std::string& script) {
        // The script has to be in the master data before the scenario opens. The story is then
        // picked up from the modal layer, where ShowScenario() has put it.
        CData::I()->UpdateScenarioData(script);
        scenes().ShowScenario("100010", false, {nobody, [this] { ++ends; }});
        story = overlay().Modal->getBelow<CScenarioManager>();
    }
    // The first word becomes "command", the second "value", and from the third on the index is
    // added: {"chara", "1", "a"} gives value "1" and value2 "a". Words go in unescaped, so a quote
    // or backslash in one would break the JSON.
    void play(const Script& script) {
        std::string nodes;
        for (const auto& words : script) {
            nodes += nodes.empty() ? "{" : ",{";
            for (size_t i = 0; i < words.size(); ++i)
                nodes += (i == 0      ? "\"command\""
                             : i == 1 ? ",\"value\""
                                      : ",\"value" + std::to_string(i) + "\"") +
                         (":\"" + words[i] + "\"");
            nodes += "}";
        }
        playText(R"({"title": "", "nodes": [)" + nodes + "]}");
    }

    const std::string& line() const { return story->messageText->text; }
    // A finger on the stage, beside all buttons, once the story has opened.
    void tapStage() {
        while (story->screen->isActive()) pass(0.02f);
        const Vec2 point = Screen::size() * 0.5f + Vec2{0, 200};
        Hand::press(1, point);
        // Time passes between press and lift so that the two do not fall into the same frame.
        pass(0.04f);
        Hand::lift(1, point);
        pass(0.04f);
    }
    const Object& slot(int number) const { return *story->charaParents[size_t(number)]; }
    bool isMarkShown() const { return story->next_indicate_icon->isActive(); }
};

} // namespace

TEST_F(StoryTest, LinesFollowTapsAndTheEndComesOnce) {
    CAudio::I()->playBGM(Audio::BGM::TITLE, true);
    // A message is made of the slots that speak, the speaker and the text, parted by $. Both ＠ and
    // ＄ give the player's name here. Of [灯:ひ] only 灯 stands in the line, and the break becomes a
    // real one.
    play({{"music", "-1"}, {"message", "0$＠$＄、[灯:ひ]が！<br>見える？"}, {"message", "0$$つぎ"}});
    EXPECT_EQ(story->nameText->text.get(), "アリス");
    EXPECT_EQ(line(), "アリス、灯が！   \n見える？");
    story->TouchedScreen(); // only cuts the line's own time
    EXPECT_NE(line(), "つぎ");
    pass(0.1f);
    EXPECT_TRUE(isMarkShown());
    // The line is complete by now, so this leads on to the next one, whose own time has only
    // begun.
    story->ShowNextNode();
    EXPECT_EQ(line(), "つぎ");
    EXPECT_FALSE(CMSG::nowTextEnd());
    pass(0.1f);
    EXPECT_EQ(ends, 0);
    EXPECT_FALSE(CAudio::I()->bgm->isPlaying());
    tapStage();
    EXPECT_TRUE(CAudio::I()->bgm->isPlaying()) << "that of the screen below";
    // The story stays for a moment after its end. A second call in that time must not send the
    // callback again.
    story->EndConversation(); // as a skip that comes too late
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(CMSG::nowTextEnd()); // else it would stand in the next story
    pass(0.5f);
    EXPECT_FALSE(story);
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryTest, CommandsWaitForWhatTheyDo) {
    struct Case {
        std::vector<std::string> command;
        // The time in a script is in milliseconds, but not every command waits for it: "slide"
        // runs 400 beside the next line, and "un" with 200 holds the story for twice that.
        float seconds; // until the line after it
    };
    for (const auto& [command, seconds] : std::vector<Case>{
             {{"effect", "-1", "heart"}, 0},
             {{"font", "2"}, 0},
             {{"inline", "1"}, 0},
             {{"unknown"}, 0},
             {{"vo", "none"}, 0},
             {{"chara", "1", "1", "0", "0", "0", "0"}, 0},
             {{"chara", "1", "1", "0", "0", "0", "1"}, 0.06f},
             {{"wait", "400"}, 0.4f},
             {{"bg", "none", "400"}, 0.4f},
             {{"fade", "0", "400"}, 0.4f},
             {{"image", "1", "400", "0", "0"}, 0.4f},
             {{"quake", "2", "400"}, 0.4f},
             {{"Massage", "2", "400"}, 0.4f},
             {{"Text", "1", "400"}, 0.4f},
             {{"move", "1", "50", "400"}, 0.4f},
             {{"un", "1", "200"}, 0.4f},
             {{"slide", "1", "6", "400"}, 0},
         }) {
        SCOPED_TRACE(command[0]);
        play({command, {"message", "0$$あと"}});
        // Looks 0.05 seconds before the expected end, when the line must still be empty, and again
        // 0.2 seconds after it. Commands without a wait get no time at all: their line has to be
        // there at once.
        if (seconds > 0.1f) {
            pass(seconds - 0.05f);
            EXPECT_EQ(line(), "");
        }
        pass(seconds > 0 ? 0.25f : 0);
        EXPECT_EQ(line(), "あと");
        EXPECT_TRUE(story->scenarioTouch->isActive());
        // Each case opens a story of its own, so the old one is removed without being played to
        // its end.
        story->object().destroy();
    }
}

TEST_F(StoryTest, CharactersMakeRoomForEachOther) {
    // The second word of "chara" is the slot and the third the image, where "0" empties the slot.
    // The digits before the first $ of a message name the slots that speak, so "23" lights both 2
    // and 3.
    play({{"chara", "1", "a", "", "", "", "1"}, {"message", "0$$一人"}, {"chara", "2", "b", "", "", "", "1"},
        {"message", "2$$二人"}, {"chara", "1", "0", "", "", "", "1"}, {"chara", "3", "c", "", "", "", "1"},
        {"face", "2", "d"}, {"message", "23$$いれかわり"}});
    pass(0.3f);
    EXPECT_EQ(slot(1).find("center/body")->scale().x, 1);
    EXPECT_EQ(slot(1).find("center")->position().y, -10);
    tapStage();
    pass(0.3f);
    // With a second character on stage both share the room: the scale goes from 1 to 0.85, and
    // slot 2 moves sideways.
    EXPECT_FLOAT_EQ(slot(2).find("center/body")->scale().x, 0.85f);
    EXPECT_EQ(slot(2).find("center")->position().x, -10);
    const auto tint = [this](int number) { return slot(number).find("center/body")->get<Image>()->color->r; };
    EXPECT_LT(tint(1), 0.5f);
    EXPECT_EQ(tint(2), 1);
    tapStage();
    pass(0.5f);
    EXPECT_EQ(line(), "いれかわり");
    EXPECT_EQ(slot(2).getBelow<CharacterImageController>()->ResourceId, "d") << "another face";
    // Slot 1 was emptied but keeps its dark tint, as it does not speak in this line.
    EXPECT_LT(tint(1), 0.5f);
    EXPECT_EQ(tint(2), 1);
    EXPECT_EQ(tint(3), 1);
    story->object().destroy();

    // The scale depends on which slots are filled, not only on how many: 2 and 3 without 1 are
    // drawn at 0.92 instead of 0.85.
    play(
        {{"chara", "2", "b", "", "", "", "1"}, {"chara", "3", "c", "", "", "", "1"}, {"message", "0$$二人"}});
    pass(0.5f);
    EXPECT_FLOAT_EQ(slot(3).find("center/body")->scale().x, 0.92f) << "there is room without the first";
}

TEST_F(StoryTest, OnlyAnAnswerLeadsPastAQuestion) {
    play({{"wait", "300"}, {"select", "start"}, {"s1", "", "はい"}, {"s2", "", "いいえ"}, {"select", "end"},
        {"message", "0$$あと"}, {"select", "start"}, {"select", "end"}, {"message", "0$$おわり"}});
    // The tap ends the pause early and brings up the question, while the timer of the pause goes
    // on running. When it runs out further down, it must not pass the question.
    story->ShowNextNode(); // as a tap during the pause
    ASSERT_TRUE(story->selectParent->isActive());
    EXPECT_FALSE(story->selectParent->find("Select3")->isActive());
    pass(0.5f); // the pause ends, and asks to go on
    story->buttonAuto();
    pass(2);
    // Answers count from 0, so 2 would be a third one, which this question does not have. It has
    // to be ignored.
    story->selectSelection(2);
    EXPECT_EQ(line(), "");
    tap(*story->selectParent->find("Select2"));
    EXPECT_EQ(line(), "あと");
    EXPECT_FALSE(story->selectParent->isActive());
    // The second question has no answers between its start and its end. Waiting for one would hold
    // the story for good, so auto mode goes straight through to the last line.
    pass(2); // auto mode; a question without answers is none
    EXPECT_EQ(line(), "おわり");
}

TEST_F(StoryTest, ASecondTapOnTheLineBeforeIsNoAnswer) {
    play({{"message", "0$$行く？"}, {"select", "start"}, {"s1", "", "行く"}, {"select", "end"},
        {"message", "0$$あと"}});
    while (!story->selectParent->isActive()) tapStage();
    const Object& answer = *story->selectParent->find("Select1");
    // The first tap right after the question appears may still be meant for the line before, so it
    // is dropped. The next one counts.
    tap(answer);
    EXPECT_TRUE(story->selectParent->isActive());
    tap(answer);
    EXPECT_EQ(line(), "あと");
}

TEST_F(StoryTest, ALineReachedByATapStays) {
    play({{"wait", "300"}, {"message", "0$$一"}, {"message", "0$$二"}});
    story->ShowNextNode(); // as a tap during the pause
    // Waits well past the 0.3 seconds of the pause. Its timer was overtaken by the tap and must
    // not carry the story on to the second line.
    pass(0.6f);
    EXPECT_EQ(line(), "一");
}

TEST_F(StoryTest, ALineIsSeenAfterImpatientTaps) {
    for (const char* fade : {"Text", "Massage"}) {
        // Fades the text out over 400 milliseconds and back in at once. A tap cuts the first fade
        // short; if that fade still ran on afterwards, it would leave the next line at alpha 0.
        play({{"message", "0$$一"}, {fade, "0", "400"}, {fade, "1", "0"}, {"message", "0$$二"}});
        tapStage();
        tapStage(); // while the texts fade out
        // Longer than the whole fade, so that a fade still at work would have shown itself.
        pass(0.6f);
        EXPECT_EQ(line(), "二") << fade;
        EXPECT_EQ(story->messageText->object().get<CanvasGroup>()->alpha.get(), 1) << fade;
        story->object().destroy();
    }
}

TEST_F(StoryTest, ALineThatFadedOutDoesNotComeBack) {
    // The text is made visible again without a new message. It has to be empty by then, or the old
    // line would reappear; the long wait at the end keeps any other line from covering that up.
    play({{"message", "0$$一"}, {"Text", "0", "100"}, {"Text", "1", "0"}, {"wait", "9000"}});
    tapStage();
    tapStage();
    pass(0.5f);
    EXPECT_EQ(line(), "");
}

TEST_F(StoryTest, AutoModeWaitsForTheVoice) {
    CData::USE_SERVER = true;
    installBundle("sound/voice/100020", "sound/voice/100020/1.wav", "sound", wave(3));
    // Only the first line has a voice, three seconds long. It still stands at 2.8 seconds and is
    // gone at 3.1. The second has no sound and gets a time of its own, which ends between 4.5 and
    // 4.7 seconds.
    play({{"cvo", "100020", "1"}, {"message", "0$$長い声"}, {"message", "0$$声なし"},
        {"message", "0$$おわり"}});
    story->buttonAuto();
    pass(2.8f);
    EXPECT_EQ(line(), "長い声");
    pass(0.3f);
    EXPECT_EQ(line(), "声なし");
    pass(1.4f);
    EXPECT_EQ(line(), "声なし");
    pass(0.2f);
    EXPECT_EQ(line(), "おわり");
    tapStage();
    // Long enough for auto mode to have ended the story, had it still been on.
    pass(3); // the tap ended auto mode
    EXPECT_EQ(ends, 0);
}

TEST_F(StoryTest, AHiddenWindowComesBackWithATap) {
    play({{"message", "0$$一"}, {"message", "0$$二"}});
    pass(0.1f);
    story->buttonCloseWindow();
    // With the window hidden, a tap only brings it back. If it led on as well, the player would
    // miss a line.
    tapStage();
    EXPECT_TRUE(story->messageBase->isActive());
    EXPECT_EQ(line(), "一");
    tapStage();
    EXPECT_EQ(line(), "二");
}

TEST_F(StoryTest, ASkipEndsTheStoryWhateverStillRuns) {
    play({{"wait", "100"}, {"message", "0$$あと"}});
    story->buttonSkip();
    press("Yes");
    // The pause of 0.1 seconds runs out in this time. It must neither go on with the script nor
    // end the story a second time.
    pass(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(story);
    EXPECT_FALSE(dialog());
}

TEST_F(StoryTest, TheLogHoldsWhatWasSaid) {
    play({{"message", "0$＠$＄だよ。<br>[灯:ひ]"}, {"message", "0$$ながいながいながいながいながいながい"}});
    pass(0.1f);
    tapStage();
    // Goes through both windows by pointers to their methods, and switches auto mode on anew for
    // each, since opening one has to switch it off.
    for (const auto open : {&CScenarioManager::buttonOption, &CScenarioManager::buttonLog}) {
        story->buttonAuto();
        (*story.*open)();
        EXPECT_FALSE(story->autoSign->isActive()) << "it would go on behind the window";
    }
    const CScenarioLog& log = *story->scenarioLog;
    // An entry starts with the speaker's name on a line of its own if there is one, and closes
    // with the mark and an empty line. Unlike the message window, the log keeps the reading in
    // [灯:ひ] as it was written.
    EXPECT_EQ(log.logText->text.get(),
        "アリス\nアリスだよ。\n[灯:ひ] ▽  \n\nながいながいながいながいながいながい ▽  \n\n");
    // Measures down to the last character of the laid-out text. The content has to be about as
    // high, or the end of a long log could not be scrolled into view.
    const float end = -log.logText->characterCenter(log.logText->characterCount() - 1).y;
    EXPECT_NEAR(log.logContent->size().y, end, 2 * log.logText->fontSize); // an empty line follows
}

TEST_F(StoryTest, ItsOptionsLast) {
    play({{"message", "0$$一"}});
    CScenarioOption& options = *story->scenarioOption;
    options.showScenarioOption();
    options.voiceSlider->setValue(3);
    options.bgmSlider->setValue(7);
    options.hideScenarioOption();
    // Reads the save again from storage, so the two values must have been written by the time the
    // window closed.
    CSave::I()->loadLocalData();
    options.showScenarioOption();
    EXPECT_EQ(options.voiceSlider->value(), 3);
    EXPECT_EQ(options.bgmSlider->value(), 7);
}

TEST_F(StoryTest, APlayersNameIsShownAsItWasTyped) {
    // The name looks like a tag and also has a bracket that is never closed. Every character of it
    // has to come out as shown text, with none taken for markup.
    CSave::I()->m_save.name = "<b>ソ<ラ";
    play({{"message", "0$＠$＄"}});
    std::u32string shown;
    for (const Character& each : charactersOf(line(), true, false))
        if (each.kind == Character::Kind::Shown) shown += each.code;
    EXPECT_EQ(shown, U"<b>ソ<ラ");
}

TEST_F(StoryTest, RoundButtonsAreTouchedInTheirCircle) {
    play({{"message", "0$$一"}});
    auto& button = *story->Log_Button->get<Image>();
    // Measured from the middle, the first point is about 43.8 away and the second about 45.3, so
    // the edge of the circle lies between them.
    EXPECT_TRUE(button.contains({31, 31}));
    EXPECT_FALSE(button.contains({32, 32})); // still in its square
}

TEST_F(StoryTest, TheNamesReplyMayFindTheStoryGone) {
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    Files::write(folder / "reply.json", R"({"success": 1})");
    server.order("reply Player/Profile " + (folder / "reply.json").string());
    // Holds the reply back long enough for the story to be destroyed while the request is under
    // way.
    server.order("delay 60000");
    play({{"name_input"}, {"message", "0$$あと"}});
    // A plain and a full-width space: a name of blanks alone has to be refused, and OK leads back
    // to the input.
    dialog()->getBelow<InputField>()->setText(" 　");
    press("Yes");
    ASSERT_TRUE(dialog()->find("OK")) << "it is no name";
    press("OK");
    pass(0.5f);
    dialog()->getBelow<InputField>()->setText("ソラ");
    press("Yes");
    press("Yes");
    ASSERT_GT(cover(*overlay().miniLoading), 0);
    story->object().destroy();
    server.order("delay 0");
    // Now the reply arrives with no story left to take it. The loading cover still has to go away,
    // and no error may be logged.
    EXPECT_TRUE(runUntil([] { return cover(*overlay().miniLoading) == 0; }));
    EXPECT_EQ(errors, "");
}

// Whatever a script says, the player gets through it, with taps and answers alone.
TEST_F(StoryTest, NoScriptHoldsThePlayer) {
    const auto getThrough = [this](const std::string& what) {
        // At most 200 steps of 0.1 seconds, about 20 seconds of play. A script that takes longer
        // counts as stuck.
        for (int i = 0; i < 200 && ends == 0; ++i) {
            if (story->selectParent->isActive()) story->selectSelection(0);
            if (story->scenarioTouch->isActive()) story->TouchedScreen();
            pass(0.1f);
        }
        EXPECT_EQ(ends, 1) << what;
        pass(0.5f);
        EXPECT_FALSE(story) << what;
        // The counter is shared by all scripts of this test, and the loop above only runs while it
        // is 0.
        ends = 0;
    };
    for (const char* word :
        {"message", "select", "s1", "chara", "PluralChara", "face", "body", "move", "Rmove", "slide", "zoom",
            "un", "pyon", "layer", "layer2", "bg", "image", "still", "fade", "quake", "effect", "Massage",
            "Text", "font", "wait", "header", "inline", "skip_button", "music", "vo", "cvo"})
        for (const char* value : {"", "-1", "9", "../x", "99999999999"}) {
            // Puts the value into eight fields at once, then gives the bare word without any
            // field, then a message without its $ parts. Among the values are a slot that does not
            // exist, a path that leads upwards and a number too large for 32 bits.
            play({{word, value, value, value, value, value, value, value, value}, {word}, {"message", "0"}});
            getThrough(word + std::string(" ") + value);
        }

    // Half of a real script breaks off in the middle of its JSON. Such a script, like an empty one
    // or one of the wrong shape, has to end the story once instead of leaving an empty screen.
    const std::string script = Files::read("world/scenarios/100030.json").value();
    for (const std::string& broken : {std::string(), std::string("[]"), std::string(R"({"nodes": 3})"),
             script.substr(0, script.size() / 2)}) {
        playText(broken);
        getThrough(broken);
    }
}

TEST_F(StoryTest, AFirstPlayStoryIsFetchedForThePlayersStage) {
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    // The scenario is asked for with id "0", so it is the player's stage in the tutorial that
    // decides on the voice folder, here t2.
    CSave::I()->m_save.tutorial = TUTORIAL_FLAG::SCENARIO2;
    installBundle("sound/voice/t2", "sound/voice/t2/1.mp3", "sound", wave(1));
    const auto answer = [&](const char* reply) {
        Files::write(folder / "reply.json", reply);
        server.order("reply Tutorial/GetScenario " + (folder / "reply.json").string());
        scenes().ShowScenario("0", true, {nobody, [this] { ++ends; }});
        story = overlay().Modal->getBelow<CScenarioManager>();
        EXPECT_FALSE(story->Header->isActive()) << "there is nothing to skip";
    };
    // The scenario is JSON carried as text inside the JSON of the reply, which is why its quotes
    // are escaped.
    answer(R"({"success": 1, "scenario": "{\"nodes\": [{\"command\": \"vo\", \"value\": \"1\"},)"
           R"({\"command\": \"message\", \"value\": \"0$$一\"}]}"})");
    EXPECT_TRUE(runUntil([&] { return line() == "一"; }));
    EXPECT_TRUE(CAudio::I()->voice->isPlaying());
    EXPECT_TRUE(story->Header->isActive());
    story->object().destroy();

    // A refused request shows a message, and closing it leads to the title. The story's end must
    // not be reported, or the game would go on as if it had been watched.
    answer(R"({"success": -7})");
    EXPECT_TRUE(runUntil([] { return dialog() && dialog()->find("Message"); }));
    press("OK");
    pass(1.5f);
    EXPECT_EQ(activeScene(), "title");
    EXPECT_EQ(ends, 0);
}
