/*
 * Tests a web page shown inside the game, with a real browser process behind the view and small
 * HTTP servers on this machine as its web. Requests are answered on other threads, so what the
 * handlers share with the test is atomic, while messages, links and failures come back through the
 * view's listeners. The browser works in its own time, and the tests therefore wait for a
 * condition instead of counting frames. They cover painting and touch, which servers may be
 * reached, and a browser that dies or stops answering.
 */
#include "engine/web/WebView.h"

#include "engine/App.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/steps/Hand.h"
#include "engine/thread/Background.h"
#include "support/Host.h"
#include "support/OffScreen.h"
#include "support/RunUntil.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

using namespace engine;

namespace {

// The background is the green that the test looks for, the button reports the width the page
// believes it has, and the tall div gives it something to scroll.
constexpr auto page = R"html(<!doctype html><meta name="viewport" content="width=750">
<style>body { margin: 0; background: #20ff00 } button { width: 100%; height: 200px } div { height: 3000px }</style>
<button onclick="window.webkit.messageHandlers.game.postMessage('quest:' + innerWidth)">go</button><div></div>
<script>onscroll = () => window.webkit.messageHandlers.game.postMessage('scrolled to ' + scrollY)</script>)html";

// Browsers answer in their own time; on a busy machine that can be long.
bool comes(const std::function<bool()>& holds) {
    return runUntil([&] {
        Screen::draw();
        return holds();
    });
}

} // namespace

// On a screen of half the design's size.
class WebViewTest : public OffScreen {
protected:
    static void SetUpTestSuite() { open(375, 667); }
};

// In a frame of 50 and 100 pixels of the design.
TEST_F(WebViewTest, ShowsAPageThatIsTouchedAndSendsMessages) {
    Host server;
    std::atomic<bool> mayCome = false;
    server.Get("/", [&](const auto&, auto& reply) {
        // Holds the answer back until the test allows it, so that the time before the page arrives
        // can be looked at for as long as needed.
        mayCome.wait(false);
        reply.set_content(page, "text/html");
    });
    // Not this machine's usual address, so it would have to speak https.
    Host stranger;
    std::atomic<int> visits = 0;
    stranger.Get("/", [&](const auto&, auto&) { ++visits; });
    const std::string elsewhere = stranger.open("127.0.0.2");
    server.Get("/away", [&](const auto&, auto& reply) { reply.set_redirect(elsewhere); });
    const std::string url = server.open();

    setenv("http_proxy", "http://127.0.0.1:1/", 1); // does not count for this machine
    Object& canvas = Object::create("Canvas");
    canvas.add<Canvas>();
    Object& behind = Object::create("behind", &canvas);
    behind.setSize(Canvas::design);
    behind.add<Image>().color = {0, 0, 1, 1};
    Object& object = Object::create("page", &canvas);
    object.setSize({650, 1134});
    auto& view = object.add<WebView>();
    std::vector<std::string> messages;
    bool isDragged = false;
    // Destroying the object from within its own view's message is allowed, and the last part of
    // this test does so.
    view.message.add(nobody, [&](const std::string& text) {
        messages.push_back(text);
        if (isDragged) object.destroy(); // as a game may
    });

    view.load(url);
    // Margins are in pixels of the screen: 375 - 2 * 25 = 325 wide and 667 - 2 * 50 = 567 high,
    // which matches the object's 650 by 1134 at two design units a pixel.
    view.setMargins(25, 50, 25, 50);
    view.setVisible(true);
    EXPECT_TRUE(Background::isBusy());
    const auto pixel = [](int x, int y) { return Screen::picture()->read(x, y, 1, 1)[0]; };
    const Pixel green{32, 255, 0, 255}, blue{0, 0, 255, 255};
    for (int i = 0; i < 20; ++i) {
        App::frame(1 / 60.f);
        EXPECT_EQ(pixel(30, 60), blue); // nothing is painted before the page is there
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    mayCome = true;
    mayCome.notify_all();
    while (Background::isBusy()) { // as a replay waits, without any frame
        Background::deliver();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Mostly it is there by now; a busy machine may owe the picture still.
    EXPECT_TRUE(comes([&] { return pixel(30, 60) == green; }));
    // Points near both sides inside the frame are green; one just left of it and one just above it
    // are not, so the page neither spills over nor falls short.
    EXPECT_EQ(pixel(345, 60), green);
    EXPECT_NE(pixel(20, 60), green);
    EXPECT_NE(pixel(30, 45), green);

    bool hasFailed = false;
    view.failed.add(nobody, [&] { hasFailed = true; });
    // The server knows no such path. A failed load must also take the old page away, so that what
    // lies behind shows again.
    view.load(url + "nothing");
    EXPECT_TRUE(comes([&] { return hasFailed; }));
    EXPECT_EQ(pixel(30, 60), blue);
    // One address is refused directly, the other after a redirect from a permitted server. The
    // count of visits below shows that neither request got as far as the stranger.
    for (const std::string& unsafe : {elsewhere, url + "away"}) {
        hasFailed = false;
        view.load(unsafe);
        EXPECT_TRUE(comes([&] { return hasFailed; })) << unsafe;
    }
    EXPECT_EQ(visits, 0);
    hasFailed = false;
    // The second load replaces the first at once. A failure of the first that arrived late would
    // be taken for one of the page now shown.
    view.load(elsewhere); // its end counts no longer
    view.load(url);
    EXPECT_TRUE(comes([&] { return pixel(30, 60) == green; }));
    EXPECT_FALSE(hasFailed);

    // Touches count y from below: 580 is 87 pixels from the top and 37 into the frame, or 74 of
    // the page's pixels, within the button's 200.
    Hand::press(0, {187, 580});
    App::frame(1 / 60.f);
    Hand::lift(0, {187, 580});
    EXPECT_TRUE(comes([&] { return !messages.empty(); }));
    EXPECT_EQ(messages, std::vector<std::string>{"quest:650"});

    // Two notches of 120 each. The page may report places on the way there, so the latest message
    // is awaited.
    Hand::wheel({187, 200}, -2);
    EXPECT_TRUE(comes([&] { return messages.back() == "scrolled to 240"; }));

    // From now on the first message destroys the object, and scrolling sends one while the finger
    // is still down. Neither the remaining moves nor the lift may reach a view that is gone.
    isDragged = true;
    // Becomes empty when the object is destroyed, so it can be asked safely where the plain
    // reference cannot.
    const Ref shown = &object;
    Hand::press(0, {187, 200});
    for (float y = 200; y < 500; y += 20) {
        App::frame(1 / 60.f);
        Hand::move(0, {187, y});
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    Hand::lift(0, {187, 500});
    EXPECT_TRUE(comes([&] { return !shown; }));
    EXPECT_TRUE(comes([] { return !Background::isBusy(); })); // when the browser has gone, too
}

// The page tries to reach another server in three ways without the player: a frame inside it, a
// link clicked by script, and a change of its own location that is redirected. None may get
// through, and none may cost the page itself. Only a touch on the link reports its address, and
// even then the game is told and the view does not go there.
TEST_F(WebViewTest, LetsNoOtherServerIn) {
    Host server, stranger;
    std::atomic<int> visits = 0;
    stranger.Get("/", [&](const auto&, auto& reply) {
        ++visits;
        reply.set_content(
            "<script>window.webkit.messageHandlers.game.postMessage('WEB:x')</script>", "text/html");
    });
    // Opened without an address of its own, unlike the stranger in the test before, so it has to
    // be turned away for being another server.
    const std::string elsewhere = stranger.open();
    std::atomic<bool> isSentAway = false;
    server.Get("/away", [&](const auto&, auto& reply) {
        reply.set_redirect(elsewhere);
        isSentAway = true;
    });
    server.Get("/", [&](const auto&, auto& reply) {
        reply.set_content("<!doctype html><meta name=\"viewport\" content=\"width=750\"><iframe src=\"" +
                              elsewhere + "\"></iframe><a style=\"display: block; height: 900px\" href=\"" +
                              elsewhere +
                              "\">away</a><script>document.links[0].click();"
                              "onload = () => setTimeout(() => location = '/away', 100)</script>",
            "text/html");
    });
    auto& view = Object::create("page", &Object::create("Canvas").add<Canvas>().object()).add<WebView>();
    view.object().setSize(Canvas::design);
    std::vector<std::string> messages, links;
    view.message.add(nobody, [&](const std::string& text) { messages.push_back(text); });
    view.link.add(nobody, [&](const std::string& url) { links.push_back(url); });
    view.failed.add(nobody, [] { ADD_FAILURE() << "the page stays"; });
    view.load(server.open());
    // Touches made before the view is visible must not reach the page; the count of touches at the
    // end includes just the later one.
    Hand::press(0, {187, 200}); // not seen yet, it takes no touch
    App::frame(1 / 60.f);
    Hand::lift(0, {187, 200});
    App::frame(1 / 60.f);
    view.setVisible(true);
    EXPECT_TRUE(comes([] { return !Background::isBusy(); }));
    // The page leaves for the other address 100 milliseconds after it has loaded. Checking the
    // links before that request was made would prove too little.
    EXPECT_TRUE(comes([&] { return isSentAway.load(); }));
    EXPECT_EQ(links, std::vector<std::string>{}) << "nobody has followed it";

    // From the top this is 467 pixels or 934 of the page's, past the inner frame and on the link,
    // which is 900 high.
    Hand::press(0, {187, 200});
    App::frame(1 / 60.f);
    Hand::lift(0, {187, 200});
    EXPECT_TRUE(comes([&] { return !links.empty(); }));
    EXPECT_EQ(links, std::vector<std::string>{elsewhere});
    EXPECT_TRUE(comes([] { return !Background::isBusy(); }));
    EXPECT_EQ(view.touches(), 1);
    EXPECT_EQ(messages, std::vector<std::string>{});
    EXPECT_EQ(visits, 0);
}

// A killed browser is gone, a stopped one still exists but answers nothing. Either way the view
// has to report failure, for the load under way and for the next one, and must still be able to
// get rid of the process.
TEST_F(WebViewTest, TellsWhenItsBrowserHasDiedOrHangs) {
    EXPECT_TRUE(comes([] { return !Background::isBusy(); })); // the browsers of other tests have gone
    for (const int signal : {SIGKILL, SIGSTOP}) {
        Object& page = Object::create("page");
        auto& view = page.add<WebView>();
        bool hasFailed = false;
        view.failed.add(nobody, [&] { hasFailed = true; });
        view.load("about:blank");
        pid_t browser = 0;
        // Lists the child processes of this thread, of which the first is read. That is the right
        // one only if no earlier browser is left, hence the waits before the loop and at the end
        // of each round.
        std::ifstream("/proc/thread-self/children") >> browser;
        // Has to stop the test here: kill with a pid of 0 would signal the whole process group,
        // the test included.
        ASSERT_GT(browser, 0);
        kill(browser, signal);
        // A megabyte doesn't fit into the channel, so writing to a stopped browser can't finish.
        // The view must not wait for that forever.
        view.load("about:blank#" + std::string(1 << 20, '-')); // more than the way to it holds
        EXPECT_TRUE(comes([&] { return hasFailed; })) << signal;

        hasFailed = false;
        view.load("about:blank");
        EXPECT_TRUE(comes([&] { return hasFailed; })) << signal;
        page.destroy();
        EXPECT_TRUE(comes([] { return !Background::isBusy(); })) << signal;
    }
}
