/*
 * Answers requests for phone services on a machine without them, by files in the data folder and
 * lines in the log. Notifications and topics live in device.json: each call loads the file, and
 * those that change something write it back whole, so no copy stays in memory between calls.
 * Attribution events are appended to a log file of their own, while clipboard and browser go
 * through SDL.
 */
#include "engine/device/Device.h"

#include "engine/Json.h"
#include "engine/JsonWriter.h"
#include "engine/Time.h"
#include "engine/file/Files.h"
#include "engine/thread/Background.h"

#include <SDL.h>

#include <algorithm>
#include <fstream>

namespace engine::Device {
namespace {

// What outlives the app.
struct Kept {
    std::vector<Notification> notifications;
    std::vector<std::string> topics;
};

Files::Path file() {
    return Files::dataFolder() / "device.json";
}

// A missing file reads as an empty object and gives two empty lists. When reading fails midway,
// the result holds what was read until then.
Kept load() {
    Kept kept;
    guarded("device.json", [&] {
        const Json json = Json::parse(Files::read(file()).value_or("{}"));
        for (const Json& each : json["notifications"].items())
            kept.notifications.push_back(
                {int64_t(each["due"].asNumber()), each["title"].asText(), each["text"].asText()});
        for (const Json& topic : json["topics"].items()) kept.topics.push_back(topic.asText());
    });
    return kept;
}

// Writes the whole file anew, so kept must hold everything that is to stay. The keys have to match
// those in load().
void save(const Kept& kept) {
    JsonWriter json;
    json.openObject().key("notifications").openArray();
    for (const auto& [due, title, text] : kept.notifications)
        json.openObject()
            .key("due")
            .value(due)
            .key("title")
            .value(title)
            .key("text")
            .value(text)
            .closeObject();
    json.closeArray().key("topics").openArray();
    for (const std::string& topic : kept.topics) json.value(topic);
    Files::write(file(), json.closeArray().closeObject().take());
}

} // namespace

void schedule(int seconds, std::string text, std::string title) {
    log("notification in " + std::to_string(seconds) + " s: " + title + ": " + text);
    Kept kept = load();
    // Widened before the multiplication: 30 days are 2,592,000,000 ms, more than a 32-bit int
    // holds. The title comes before the text here, the other way round than in the parameters.
    kept.notifications.push_back({Time::now() + int64_t(seconds) * 1000, std::move(title), std::move(text)});
    save(kept);
}

void cancelNotifications() {
    Kept kept = load();
    if (kept.notifications.empty()) return;
    log("notifications cancelled");
    kept.notifications.clear();
    save(kept);
}

// Those whose time has passed are listed too; nothing but cancelNotifications() takes them out.
std::vector<Notification> notifications() {
    return load().notifications;
}

Event<> tokenReceived;
Event<const std::string&> messageReceived;

void subscribe(std::string_view topic) {
    static bool registered = false;
    // True only for the first call of a run. It stands before the look at the topics, so a topic
    // kept from an earlier run brings the event too.
    if (!std::exchange(registered, true)) Background::post([] { tokenReceived(); });

    Kept kept = load();
    // A topic that is already there is neither added twice nor logged, and the file stays
    // untouched.
    if (std::ranges::find(kept.topics, topic) != kept.topics.end()) return;
    log("subscribed to " + std::string(topic));
    kept.topics.emplace_back(topic);
    save(kept);
}

void unsubscribe(std::string_view topic) {
    Kept kept = load();
    if (std::erase(kept.topics, topic) == 0) return;
    log("unsubscribed from " + std::string(topic));
    save(kept);
}

std::vector<std::string> topics() {
    return load().topics;
}

void track(const AttributionEvent& event) {
    std::string line = event.token;
    if (event.revenue != 0) line += " " + std::to_string(event.revenue) + " " + event.currency;
    if (!event.transactionId.empty()) line += " " + event.transactionId;
    log("attribution event " + line);
    std::error_code error;
    // The stream below creates a missing file but no folders. With the error code, a failure here
    // does not throw.
    std::filesystem::create_directories(Files::dataFolder(), error);
    std::ofstream(Files::dataFolder() / "attribution.log", std::ios::app) << line << '\n';
}

void copyText(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

bool openInBrowser(const std::string& url) {
    if (!url.starts_with("https://") && !url.starts_with("http://")) {
        logError("no web page: " + url);
        return false;
    }
    log("browser: " + url);
    const char* driver = SDL_GetCurrentVideoDriver();
    // Counts as opened, so callers go on as usual in runs without a screen. The null test must
    // come first, because a string_view cannot be made from a null pointer.
    if (!driver || driver == std::string_view("offscreen")) return true; // nobody would see it
    return SDL_OpenURL(url.c_str()) == 0;
}

} // namespace engine::Device
