/*
 * Sends real requests to small servers inside the test process and checks what comes back. Replies
 * arrive through callbacks that run only while the test calls Background::deliver, so each test
 * has to keep delivering until its answer is there or nothing is busy any more. Status 0 with an
 * error text stands for an exchange that did not complete, while a refusal by the server keeps its
 * own status and body. The last test checks the background threads by themselves.
 */
#include "engine/net/Http.h"

#include "engine/file/Files.h"
#include "engine/thread/Background.h"
#include "support/Host.h"

#include <gtest/gtest.h>
#include <semaphore>

using namespace engine;

struct HttpTest : testing::Test {
    Host server;
    std::string base;
    const Files::Path folder = Files::Path(testing::TempDir()) / ("http" + std::to_string(getpid()));

    HttpTest() {
        // Sends back what it received, so that a test can compare the encoded form with the
        // expected text.
        server.Post("/form", [](const auto& request, auto& reply) {
            reply.set_content(request.get_header_value("Content-Type") + "|" + request.body, "text/plain");
        });
        server.Get("/file", [](const auto&, auto& reply) { reply.set_content("whole", "text/plain"); });
        server.Get("/busy", [](const auto&, auto& reply) {
            reply.status = 503;
            reply.set_content("later", "text/plain");
        });
        server.Get("/cut", [](const auto&, auto& reply) { // promises more than it sends
            // Returning false after 4 of the 100 promised bytes breaks the transfer off.
            reply.set_content_provider(100, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
                sink.write("half", 4);
                return false;
            });
        });
        server.Get("/large", [](const auto&, auto& reply) {
            // In chunks, no length is announced beforehand, so the receiver learns of the 40 MB
            // only while they arrive. Each call adds 1 MB until sent reaches 40 << 20.
            reply.set_chunked_content_provider("text/plain", [](size_t sent, httplib::DataSink& sink) {
                const std::string piece(1 << 20, 'x');
                return sent < 40 << 20 ? sink.write(piece.data(), piece.size()) : (sink.done(), true);
            });
        });
        base = server.open();
    }
    ~HttpTest() override { Files::remove(folder); }

    // Turns the callback into a plain return value. The callback refers to the local answer, which
    // is fine because the loop does not end before it was called; a request that never answers
    // would therefore hang the test. No lock is needed, since deliver calls back on this thread.
    HttpReply get(HttpRequest request) {
        std::optional<HttpReply> answer;
        Http::send(std::move(request), {nobody, [&](const HttpReply& reply) { answer = reply; }});
        EXPECT_FALSE(answer); // never inside the call
        while (!answer) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Background::deliver();
        }
        return *answer;
    }
};

TEST_F(HttpTest, PostsFormsAndKeepsTheBodyOfAFailure) {
    const HttpReply form = get({.url = base + "form", .form = {{"g", "a+/= &"}, {"c", "あ"}}});
    EXPECT_TRUE(form.isOk());
    // The space becomes %20 rather than a plus, the plus itself %2B, and the Japanese letter its
    // three UTF-8 bytes. The fields keep their order.
    EXPECT_EQ(form.body, "application/x-www-form-urlencoded|g=a%2B%2F%3D%20%26&c=%E3%81%82");

    const HttpReply busy = get({.url = base + "busy"});
    EXPECT_EQ(busy.status, 503);
    EXPECT_EQ(busy.body, "later");
}

TEST_F(HttpTest, AsksNoProxyForThisMachine) {
    // A request sent through this proxy would fail, as nothing is expected to listen on port 1.
    setenv("http_proxy", "http://127.0.0.1:1/", 1);
    EXPECT_TRUE(get({.url = base + "file"}).isOk());
    unsetenv("http_proxy");
}

TEST_F(HttpTest, TellsNoExchangeApart) {
    for (const std::string& url : {std::string("http://127.0.0.1:1/"), std::string("http://example.com/"),
             std::string("file:///etc/hostname"), base + "cut", base + "large"}) {
        const HttpReply reply = get({.url = url});
        EXPECT_EQ(reply.status, 0) << url;
        EXPECT_FALSE(reply.error.empty()) << url;
    }
}

// The target changes only after a complete, successful download. A broken one leaves "old" in
// place, and the body of a 503 goes into the reply instead of the file. A target that cannot be
// written gives status 0, although the server did answer. The final count shows that no partial
// file stays behind.
TEST_F(HttpTest, StoresOnlyWholeFiles) {
    const auto file = folder / "a/zip";
    Files::write(file, "old");
    EXPECT_EQ(get({.url = base + "cut", .file = file}).status, 0);
    EXPECT_EQ(get({.url = base + "busy", .file = file}).body, "later");
    EXPECT_EQ(Files::read(file), "old");
    EXPECT_EQ(get({.url = base + "file", .file = "/proc/none/zip"}).status, 0);

    EXPECT_TRUE(get({.url = base + "file", .file = file}).isOk());
    EXPECT_EQ(Files::read(file), "whole");
    EXPECT_EQ(Files::list(folder).size(), 1u);
}

TEST_F(HttpTest, ACancelledRequestNeverAnswers) {
    const auto transfer = Http::send({.url = base + "file"}, {nobody, [](const HttpReply&) { FAIL(); }});
    // Nothing was delivered since the call to send, so the callback cannot have run before this.
    transfer->cancel();
    while (!transfer->isDone()) Background::deliver();
    EXPECT_FALSE(Background::isBusy());
}

TEST_F(HttpTest, PostsGoOneAfterAnotherAndHoldUpNobodyElse) {
    std::atomic<int> posting = 0;
    // Holds each post in the handler until the test allows a reply. Like the counter, it is
    // declared before the server, so it is destroyed after the server whose handler uses it.
    std::counting_semaphore mayAnswer(0);
    Host saves;
    saves.Post("/", [&](const auto& request, auto& reply) {
        // More than 1 here would mean that two posts are under way at once.
        EXPECT_EQ(++posting, 1);
        // The limit of a minute turns a missing permit into a failure instead of a hang.
        EXPECT_TRUE(mayAnswer.try_acquire_for(std::chrono::minutes(1)));
        --posting;
        reply.set_content(request.body, "text/plain");
    });
    const std::string url = saves.open();
    std::string answers;
    const auto post = [&](const std::string& save) {
        return Http::send({.url = url, .form = {{"save", save}}},
            {nobody, [&](const HttpReply& reply) { answers += reply.body + ";"; }});
    };
    post("1");
    post("2")->cancel();
    post("3");
    post("4");
    EXPECT_TRUE(get({.url = base + "file"}).isOk()); // while the first post waits for its reply
    // Three permits for posts 1, 3 and 4. If the cancelled second post were sent, it would use one
    // up and the last would go without.
    mayAnswer.release(3);
    while (Background::isBusy()) Background::deliver();
    EXPECT_EQ(answers, "save=1;save=3;save=4;");
}

TEST_F(HttpTest, PostsBehindOneThatIsNeverAnsweredFailWithIt) {
    std::atomic<int> asked = 0;
    std::counting_semaphore mayEnd(0);
    Host silent;
    silent.Post("/", [&](const auto&, auto&) {
        ++asked;
        mayEnd.acquire();
    });
    const std::string url = silent.open();
    std::string failed;
    for (const char* const save : {"1", "2", "3"}) {
        // Takes save by value, because the callback runs long after this round of the loop; failed
        // is shared by all three.
        const auto answered = [&failed, save](const HttpReply& reply) {
            if (!reply.error.empty()) failed += save;
        };
        Http::send({.url = url, .form = {{"save", save}}, .patience = 1}, {nobody, answered});
    }
    while (Background::isBusy()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10)); // it takes some seconds
        Background::deliver();
    }
    EXPECT_EQ(failed, "123");
    // The second and third posts fail without ever reaching the server, so its handler ran just
    // once.
    EXPECT_EQ(asked, 1);
    // Lets the waiting handler return before the server is destroyed. The checks above are
    // EXPECTs, so this is reached even if they fail, and three permits suffice if every post got
    // through.
    mayEnd.release(3);
}

TEST(Background, CallsBackOnTheMainThreadEvenAfterAFailure) {
    const auto here = std::this_thread::get_id();
    std::vector<int> ended;
    for (int i = 0; i < 3; ++i)
        Background::run(
            [=] {
                EXPECT_NE(std::this_thread::get_id(), here);
                // The exception must neither end the program nor swallow the callback: 1 is still
                // expected in ended.
                if (i == 1) throw std::runtime_error("as it may happen");
            },
            {nobody, [&, i] {
                 EXPECT_EQ(std::this_thread::get_id(), here);
                 ended.push_back(i);
             }});
    while (Background::isBusy()) Background::deliver();
    // The jobs may finish in any order, so only the set of numbers is compared.
    std::ranges::sort(ended);
    EXPECT_EQ(ended, (std::vector{0, 1, 2}));

    for (int i = 3; i < 6; ++i) Background::post([&, i] { ended.push_back(i); });
    // A single call runs all three posted functions.
    Background::deliver();
    EXPECT_EQ(ended, (std::vector{0, 1, 2, 3, 4, 5})); // in the order in which they were posted
}
