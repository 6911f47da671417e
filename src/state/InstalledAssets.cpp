// What the device knows of the pictures and sounds that it has downloaded, and how it gets rid of them.
#include "engine/App.h"
#include "engine/Bundle.h"
#include "engine/Numbers.h"
#include "engine/file/Preferences.h"
#include "shell/overlay/COverlayManager.h"
#include "state/AssetFolder.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/Log.h"

#include <algorithm>
#include <sstream>

namespace Files = engine::Files;

namespace {

constexpr const char *TEMP = "temp", *TUTORIAL = "tutorial", *HASHES = "AssetBundle";

// Forgets what is installed before any of it goes, so that a clearing that is cut off leaves no gaps that
// nobody knows of: the next start downloads everything.
std::vector<Files::Path> beginClearing() {
    engine::Preferences::setText(HASHES, "");
    engine::Preferences::save();
    std::vector<Files::Path> files = Files::list(AssetFolder::path());
    // The version record moves to the front and so is removed first; the other files keep their
    // order. If the clearing stops halfway, no record is left to vouch for files that are gone.
    std::stable_partition(files.begin(), files.end(),
        [](const Files::Path& file) { return file == AssetFolder::versionRecord(); });
    return files;
}

void clear(const Files::Path& file) {
    Vel::C::LOG(file.string());
    Files::remove(file);
}

} // namespace

// A line for each file: "name,date".
std::map<std::string, std::string> AssetFolder::releases() {
    // Splits at the first comma, so "a,b,c" gives the name "a" and the value "b,c". A line without
    // a comma is skipped, a trailing carriage return is cut off, and of two lines with one name
    // the later wins. Without the file the result is empty.
    std::map<std::string, std::string> releases;
    std::istringstream lines(Files::read(releaseList()).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        if (const size_t comma = line.find(','); comma != std::string::npos)
            releases[line.substr(0, comma)] = line.substr(comma + 1);
    }
    return releases;
}

void CSave::forgetDamagedAssets() {
    bool isDamaged = false;
    for (const auto& [name, date] : AssetFolder::releases()) {
        const auto file = AssetFolder::place(name);
        // A name that has no place on the device is passed over and does not count as damage.
        if (!file || engine::Bundle::isWhole(*file)) continue;
        Vel::C::LOG_E("missing or damaged: " + name);
        Files::remove(*file);
        isDamaged = true;
    }
    // With the record gone, the next getAssetVersion reads an empty one and answers "0". The copy
    // in memory stays as it was until then.
    if (isDamaged) Files::remove(AssetFolder::versionRecord());
}

// The other version methods use m_AssetBundle without a test, so this or getAssetVersion has to
// run before them. A record that cannot be read becomes an empty store.
void CSave::createAssetSave() {
    m_AssetBundle = Vel::DataStore::fromJson(Files::read(AssetFolder::versionRecord()).value_or(""));
    if (!m_AssetBundle) m_AssetBundle = std::make_shared<Vel::DataStore>();
}

// addAssetVersion and endAssetVersion change the store in memory; their work reaches the disk with
// this call.
void CSave::saveAssetVersion() const {
    Files::write(AssetFolder::versionRecord(), m_AssetBundle->toJson());
}

std::vector<std::string> CSave::getAssetVersion() {
    createAssetSave();
    // An empty record answers "0", which hasAssetVersion takes as nothing installed.
    if (m_AssetBundle->empty()) return {"0"};
    std::vector<int64_t> versions;
    // Keys that are not numbers, "temp" and "tutorial", drop out here. Sorting as numbers puts 12
    // before 3, where text order would not. "tutorial" is answered if there is no numbered
    // version, and a record with nothing but "temp" gives an empty list.
    for (const auto& [version, zips] : *m_AssetBundle)
        if (const auto number = engine::parseNumber<int64_t>(version)) versions.push_back(*number);
    std::ranges::sort(versions, std::greater());
    std::vector<std::string> names;
    for (const int64_t version : versions) names.push_back(std::to_string(version));
    if (names.empty() && m_AssetBundle->contains(TUTORIAL)) names = {TUTORIAL};
    return names;
}

bool CSave::hasAssetVersion() {
    const std::vector<std::string> versions = getAssetVersion();
    return !versions.empty() && versions.front() != "0" && versions.front() != TUTORIAL;
}

// Notes a zip under "temp" while its version is still incomplete. A hash that is already there is
// not added again.
void CSave::addAssetVersion(const std::string& zipHash) {
    Vel::Value::List zips = m_AssetBundle->List<Vel::Value>(TEMP).value_or(Vel::Value::List());
    if (std::ranges::find(zips, zipHash, &Vel::Value::text) != zips.end()) return;
    zips.emplace_back(zipHash);
    m_AssetBundle->set(TEMP, std::move(zips));
}

void CSave::endAssetVersion(const std::string& version) {
    const Vel::Value* zips = m_AssetBundle->find(TEMP);
    if (!zips) return;
    // The list is copied before the store changes, because the pointer leads into that same store.
    // The first version other than the tutorial's also ends the tutorial entry.
    m_AssetBundle->set(version, Vel::Value(*zips));
    m_AssetBundle->remove(TEMP);
    if (version != TUTORIAL) m_AssetBundle->remove(TUTORIAL);
}

// Works on its own copy of the wanted zips and strikes out those noted under "temp". What remains
// is still to be fetched, so a download that was cut off can go on.
std::vector<std::string> CSave::getAssetVersionTempList(std::vector<std::string> zips) const {
    for (const Vel::Value& installed : m_AssetBundle->List<Vel::Value>(TEMP).value_or(Vel::Value::List()))
        std::erase(zips, installed.text());
    return zips;
}

void CSave::addAssetSave(const std::string& name, const std::string& hash) {
    // Reads, changes and writes back the whole text for each name, so the hashes of other names
    // survive. Text that cannot be read starts a new store.
    Vel::DataRef hashes = Vel::DataStore::fromJson(engine::Preferences::getText(HASHES));
    if (!hashes) hashes = std::make_shared<Vel::DataStore>();
    hashes->set(name, Vel::C::makeDict("hash", hash));
    engine::Preferences::setText(HASHES, hashes->toJson());
    engine::Preferences::save();
}

void CSave::clearCachedData() {
    for (const Files::Path& file : beginClearing()) clear(file);
    Files::remove(AssetFolder::path());
}

engine::Routine CSave::clearCachedData(engine::Callback<void()> callback) {
    // Looked up each time: a scene change brings a new overlay.
    const auto overlay = [](auto call) {
        if (COverlayManager* shown = COverlayManager::I()) call(*shown);
    };
    overlay([](auto& shown) { shown.showMiniLoading(); });
    const std::vector<Files::Path> files = beginClearing();
    if (files.empty()) Files::remove(AssetFolder::path());
    // Lives until the routine ends, so it covers the waits between the files as well.
    const engine::App::Hurry hurry;
    for (size_t done = 0; done < files.size();) {
        // The count rises before the progress is worked out, so the last file shows 100: of 40
        // files, the tenth gives 10 * 100 / 40 = 25. A wait follows each tenth file.
        clear(files[done++]);
        overlay([&](auto& shown) { shown.setLoadingProgress(float(done) * 100 / float(files.size())); });
        if (done % 10 == 0) co_await engine::nextFrame();
    }
    overlay([](auto& shown) { shown.hideMiniLoading(); });
    callback();
}
