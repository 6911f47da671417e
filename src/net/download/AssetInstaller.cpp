/*
 * Works through the versions in coroutines on the main thread: each archive is fetched, unpacked
 * into a temporary folder by a worker thread, and moved into place by another, while the routine
 * looks once a frame whether they are done. Callbacks and workers leave their results in members
 * such as answered_, placing_ and state_, where the routines find them. A failure sets state_,
 * after which the routines return. CSave hears of an archive only once its files are in place, so
 * the order of steps in unpack matters.
 */
#include "net/download/AssetInstaller.h"

#include "engine/net/Http.h"
#include "net/CNetwork.h"
#include "net/ZipManager.h"
#include "state/AssetFolder.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/DateTime.h"
#include "toolkit/Log.h"
#include "toolkit/Thread.h"

#include <algorithm>
#include <mutex>

using engine::nextFrame;
using engine::Routine;
namespace Files = engine::Files;

// Hears of the unpacked files on the worker thread. The worker has a share in it: it may outlast the scene.
class AssetInstaller::Unpacking : public IZipManagerInterface {
public:
    explicit Unpacking(Files::Path archive) : archive_(std::move(archive)) {}

    void ZipCompletedFile(const std::string& name) override {
        const std::lock_guard lock(mutex_);
        names_.push_back(name);
    }
    void ZipFileFailure(const std::string& name, const std::string& reason) override {
        Vel::C::LOG_E("file failure " + name + ": " + reason);
        failed_ = true;
    }
    void ZipEndedProcess() override {
        Files::remove(archive_); // here, since it is large and would hold a frame up
        // Comes last, since the main thread goes on as soon as it sees this.
        ended_ = true;
    }

    bool hasEnded() const { return ended_; }
    bool hasFailed() const { return failed_; }
    std::vector<std::string> names() const {
        const std::lock_guard lock(mutex_);
        return names_;
    }
    int count() const {
        const std::lock_guard lock(mutex_);
        return int(names_.size());
    }

private:
    const Files::Path archive_;
    mutable std::mutex mutex_;
    std::vector<std::string> names_;
    std::atomic<bool> ended_ = false, failed_ = false;
};

void AssetInstaller::install(std::vector<Vel::DataRef> versions) {
    versions_ = std::move(versions);
    releases_ = AssetFolder::releases();
    CSave::I()->createAssetSave();
    run(installAll());
}

void AssetInstaller::destroyed() {
    // Set from before the first worker starts until both are stopped, so it tells when a thread
    // may be at work.
    if (unpacking_) Vel::C::stopThread();
}

float AssetInstaller::progress() const {
    if (isDone()) return 1;
    if (zipCount_ == 0) return 0;
    const float fetching = transfer_ ? transfer_->progress() : 0;
    const float unpacking = unpacking_ && fileCount_ ? float(unpacking_->count()) / float(fileCount_) : 0;
    // With 2 archives, the first one fetched and 5 of its 10 files unpacked, this is (1 + 0 + 0.5)
    // / 4 = 0.375.
    return std::min(1.f, (float(fetched_ + unpacked_) + fetching + unpacking) / float(zipCount_ * 2));
}

Routine AssetInstaller::installAll() {
    Files::remove(AssetFolder::temporary()); // what a run that was cut off left behind
    for (const Vel::DataRef& version : versions_) {
        release_ = version->String("release");
        if (const auto date = Vel::parseDate(release_)) releaseDate_ = *date;
        Routine installing = installVersion(version->String("id"), version->String("hash"));
        co_await installing;
        if (hasFailed()) co_return;
    }
    state_ = State::Done;
}

// The strings are taken by value: the caller's temporaries end before it awaits the routine, so
// references to them would dangle.
Routine AssetInstaller::installVersion(std::string id, std::string hash) {
    answered_ = false;
    CNetwork::I()->AssetBundleZipList(id, hash, then([this](std::optional<std::vector<std::string>> zips) {
        zips_ = std::move(zips);
        answered_ = true;
    }));
    // Without a list a dialog leads to the title already.
    while (!answered_ || !zips_) co_await nextFrame();

    const std::vector<std::string> zips = CSave::I()->getAssetVersionTempList(*zips_);
    zipCount_ = int(zips.size());
    fetched_ = unpacked_ = 0;
    ++version_;
    for (const std::string& zip : zips) {
        Routine fetching = fetch(id, zip);
        co_await fetching;
        if (hasFailed()) co_return;
        Routine unpacking = unpack(id, zip);
        co_await unpacking;
        if (hasFailed()) co_return;
    }
    finish(id);
}

Routine AssetInstaller::fetch(std::string id, std::string zip) {
    // Before the request, since downloadAssetZip answers within the call when it can form no path.
    // An archive without files counts as a failure too.
    answered_ = false;
    transfer_ = CNetwork::I()->downloadAssetZip(id, zip, then([this](int success, int fileCount) {
        fileCount_ = fileCount;
        answered_ = true;
        if (!success || !fileCount) state_ = State::Failed;
    }));
    while (!answered_) co_await nextFrame();
    // Dropped as fetched_ goes up, with no frame between, so progress does not count one archive
    // twice.
    transfer_ = nullptr;
    ++fetched_;
    Vel::C::LOG("end download " + std::to_string(fileCount_));
}

Routine AssetInstaller::unpack(std::string id, std::string zip) {
    const Files::Path file = AssetFolder::temporary() / id / (zip + ".zip");
    unpacking_ = std::make_shared<Unpacking>(file);
    Vel::C::startThread(
        [file, unpacking = unpacking_] { ZipManager::Extract(*unpacking, file, AssetFolder::temporary()); });
    while (!unpacking_->hasEnded()) co_await nextFrame();
    Vel::C::stopThread();
    co_await engine::seconds(0.06f); // shows the full bar

    // fileCount_ comes from the archive's own list, so completing fewer files is a failure even
    // when none was told.
    if (unpacking_->hasFailed() || unpacking_->count() < fileCount_) state_ = State::Failed;
    if (hasFailed()) co_return;
    // Beside the main thread too: a disk may take longer for one file than a frame lasts.
    placing_ = Placing::Running;
    // Running is set before the start, or the loop below could take the last archive's Done for
    // this one's. The tutorial is asked about here, on the main thread, so the worker need not
    // touch CSave.
    Vel::C::startThread([this, isRecorded = !CSave::I()->isInTutorial()] {
        bool areThere = false;
        engine::guarded("installing", [&] {
            const auto place = [this](const std::string& name) { return placeFile(name); };
            areThere = std::ranges::all_of(unpacking_->names(), place) &&
                       Files::settle(AssetFolder::path()); // before anything records them
            if (areThere && isRecorded) saveReleases();
        });
        // This store comes last: until then the main thread leaves releases_ alone, which is why
        // the map has no lock.
        placing_ = areThere ? Placing::Done : Placing::Failed;
    });
    while (placing_ == Placing::Running) co_await nextFrame();
    Vel::C::stopThread();
    if (placing_ == Placing::Failed) state_ = State::Failed;
    if (hasFailed()) co_return;
    // Recorded only now, so a run cut off while files were being placed does not count the archive
    // as installed.
    CSave::I()->addAssetVersion(zip);
    CSave::I()->saveAssetVersion();
    ++unpacked_;
    unpacking_ = nullptr;
}

bool AssetInstaller::placeFile(const std::string& name) {
    const auto source = Files::join(AssetFolder::temporary(), name), target = AssetFolder::place(name);
    if (!source || !target) {
        Vel::C::LOG_E("no name for a bundle: " + name);
        return false;
    }
    // What a later version has brought stays.
    const auto installed = Vel::parseDate(releases_[name]);
    // A file of the same date is replaced, and one of a later date is put back if it is gone from
    // the disk.
    if (installed && *installed > releaseDate_ && exists(*target)) return true;
    if (!Files::move(*source, *target)) {
        Vel::C::LOG_E("file move failed");
        return false;
    }
    releases_[name] = release_;
    return true;
}

void AssetInstaller::finish(const std::string& id) {
    CSave::I()->endAssetVersion(id);
    CSave::I()->saveAssetVersion();
    // This also clears the files that placeFile left here because a later version's stayed.
    Files::remove(AssetFolder::temporary());
}

void AssetInstaller::saveReleases() const {
    std::string lines;
    for (const auto& [name, date] : releases_) lines += name + "," + date + "\r\n";
    Files::write(AssetFolder::releaseList(), lines);
}
