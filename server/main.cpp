// The local game server and content host of the sample world. It listens on loopback only and prints its
// port.
//
//   server --state DIR [--player newcomer|start|collector|spender] [--port N] [--world DIR] [--settings FILE]
//          [--bundles DIR] [--until-stdin-closes]
//
// Beside the ciphered operations it serves the plain pages of world/pages, the banner pictures and the
// bundles, keeps the players' letters in DIR/letters.txt, and takes orders for faults (Faults.h).
#include "Contents.h"
#include "Envelope.h"
#include "Faults.h"
#include "Game.h"
#include "Pages.h"
#include <algorithm>
#include <curl/curl.h>
#include <fstream>
#include <httplib.h>
#include <iostream>
#include <memory>
#include <sstream>
#include <thread>

namespace {

std::map<std::string, std::string> readOptions(int count, char** words) {
    std::map<std::string, std::string> options{{"port", "0"}, {"player", "newcomer"}, {"world", "world"},
        {"settings", "resources/settings.json"}, {"bundles", "build/bundles"}};
    for (int i = 1; i < count; i++) {
        std::string name = words[i];
        if (!name.starts_with("--")) throw std::runtime_error("unknown option " + name);
        name = name.substr(2);
        options[name] = name == "until-stdin-closes" ? "yes"
                        : ++i < count                ? words[i]
                                                     : throw std::runtime_error("no value for " + name);
    }
    if (!options.contains("state")) throw std::runtime_error("--state DIR says where the players' data lies");
    return options;
}

void breakOff(httplib::Response& response) {
    response.set_content_provider(
        1000, "text/plain", [](size_t, size_t, httplib::DataSink&) { return false; });
}

// Whether the fault leaves no reply to send.
bool strike(const Faults::Fault& fault, httplib::Response& response) {
    if (fault.drop) breakOff(response);
    if (fault.status != 200) response.status = fault.status;
    return fault.drop || fault.status != 200;
}

// A long battle's log has some hundred kilobytes.
constexpr size_t mostPosted = 8 << 20;

// A form's text as it was before it was escaped.
std::string unescaped(std::string text) {
    std::ranges::replace(text, '+', ' ');
    int size = 0;
    const std::unique_ptr<char, decltype(&curl_free)> plain(
        curl_easy_unescape(nullptr, text.c_str(), int(text.size()), &size), curl_free);
    return std::string(plain.get(), size_t(size));
}

// The fields of a posted form. The library itself refuses those beyond 8 KB, and a long battle's log has
// more. What is too long is not read to its end.
std::optional<std::map<std::string, std::string>> readForm(const httplib::ContentReader& read) {
    std::string body;
    const bool isWhole = read([&](const char* data, size_t size) {
        body.append(data, size);
        return body.size() <= mostPosted;
    });
    if (!isWhole) return std::nullopt;
    std::map<std::string, std::string> fields;
    std::istringstream form(body);
    for (std::string name, value; std::getline(form, name, '=') && std::getline(form, value, '&');)
        fields[unescaped(name)] = unescaped(value);
    return fields;
}

void answer(const httplib::Request& request, httplib::Response& response,
    std::map<std::string, std::string> form, const Envelope& envelope, Game& game, Faults& faults) {
    std::string path = request.matches[1], identity;
    Json reply;
    auto fault = faults.next(path);
    if (strike(fault, response)) return;
    try {
        auto opened = envelope.open(form["g"], form["c"]);
        identity = opened.identity;
        if (!fault.answer) reply = game.run(path, identity, opened.body);
    } catch (const std::exception& error) {
        std::cerr << path << ": " << error.what() << "\n";
        response.status = 500;
        return;
    }
    if (fault.lose) return breakOff(response);
    std::string text = fault.answer ? *fault.answer : reply.write();
    bool whole = !fault.answer || text.starts_with("{");
    response.set_content(whole ? envelope.seal(identity, text) : text, "application/json");
}

// The orders of tests, and what they let befall plain pages and bundles. Browsers add an origin to whatever a web
// page posts: such orders are nobody's.
void takeOrders(httplib::Server& server, Faults& faults) {
    server.Post("/control", [&](const httplib::Request& request, httplib::Response& response) {
        response.status = request.has_header("Origin") ? 403 : faults.order(request.body) ? 200 : 400;
    });
    server.set_pre_routing_handler([&](const httplib::Request& request, httplib::Response& response) {
        const bool isStruck =
            request.method == "GET" && strike(faults.next(request.path.substr(1)), response);
        return isStruck ? httplib::Server::HandlerResponse::Handled
                        : httplib::Server::HandlerResponse::Unhandled;
    });
}

void serveOperations(httplib::Server& server, const Envelope& envelope, Game& game, Faults& faults) {
    server.Post(R"(/(\w+/\w+))", [&](const httplib::Request& request, httplib::Response& response,
                                     const httplib::ContentReader& read) {
        constexpr int tooLarge = 413;
        if (auto form = readForm(read))
            answer(request, response, std::move(*form), envelope, game, faults);
        else
            response.status = tooLarge;
    });
}

// What players write on the contact page goes into a file, a line each.
void takeLetters(httplib::Server& server, const std::filesystem::path& file) {
    server.Post("/Contact",
        [file](const httplib::Request&, httplib::Response& response, const httplib::ContentReader& read) {
            auto form = readForm(read);
            Json letter;
            for (auto field : {"userId", "text"}) letter[field] = form ? (*form)[field] : "";
            if (letter["text"].text().empty()) {
                response.status = 400;
                return;
            }
            std::ofstream letters(file, std::ios::app);
            if (letters << letter.write() << std::endl)
                response.set_redirect("/ContactSent", 303);
            else
                response.status = 500;
        });
}

// The first route that fits answers, so the plain pages come last.
void serveContents(httplib::Server& server, Contents& contents, const Pages& pages) {
    server.Get("/AssetBundles/Android.json", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(contents.manifest().write(), "application/json");
    });
    server.Get(R"(/u/images/([^/]+))", [&](const httplib::Request& request, httplib::Response& response) {
        if (auto picture = contents.banner(request.matches[1]))
            response.set_content(*picture, "image/png");
        else
            response.status = 404;
    });
    server.Get(
        R"(/AssetBundles/Android/(.+))", [&](const httplib::Request& request, httplib::Response& response) {
            if (auto found = contents.get(request.matches[1]))
                response.set_content(*found, "application/octet-stream");
            else
                response.status = 404;
        });
    server.Get(R"(/(.+))", [&](const httplib::Request& request, httplib::Response& response) {
        if (auto page = pages.get(request.matches[1], request.get_param_value("gachaId"),
                std::atoi(request.get_param_value("step").c_str())))
            response.set_content(page->text, page->type.c_str());
        else
            response.status = 404;
    });
}

} // namespace

int main(int count, char** words) try {
    auto options = readOptions(count, words);
    Settings settings(Json::read(options["settings"]));
    Contents contents(settings, options["bundles"]);
    World world(options["world"]);
    world.assetVersions = [&] { return contents.versions(); };
    Envelope envelope(settings);
    Game game(world, options["state"]);
    Pages pages(world);
    Faults faults;
    world.chance = [&, chance = world.chance](
                       int64_t below) { return faults.isUnlucky() ? below - 1 : chance(below); };
    world.beginning = [&] {
        const std::string ordered = faults.beginning();
        return ordered.empty() ? options["player"] : ordered;
    };

    httplib::Server server;
    server.set_payload_max_length(mostPosted);
    // A connection holds a thread for as long as it may still send something.
    server.new_task_queue = [] { return new httplib::ThreadPool(128); };
    server.set_keep_alive_timeout(1);
    takeOrders(server, faults);
    serveOperations(server, envelope, game, faults);
    takeLetters(server, std::filesystem::path(options["state"]) / "letters.txt");
    serveContents(server, contents, pages);

    if (options.contains("until-stdin-closes"))
        std::thread([&] {
            while (std::cin.get() != EOF) {
            }
            // One that doesn't run yet can't be stopped.
            while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(10));
            server.stop();
        }).detach();
    int port = std::stoi(options["port"]);
    if (port == 0)
        port = server.bind_to_any_port("127.0.0.1");
    else if (!server.bind_to_port("127.0.0.1", port))
        throw std::runtime_error("port " + options["port"] + " is taken");
    std::cout << port << std::endl;
    server.listen_after_bind();
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
