/*
 * Keeps the app's files below one data folder, and reads, writes, moves and lists them. A whole
 * write goes through Incoming, which fills a temporary file beside the target and renames it over
 * the target at the end, so a reader meets the old content or the new. Reading gives a copied
 * string or, for a large file, a mapping that lasts as long as the Bytes that hold it. A failed
 * write or a room check that finds too little space raises one shared flag, which takeDiskFull()
 * hands out and clears.
 */
#include "engine/file/Files.h"

#include "engine/Log.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <memory>
#include <sys/file.h>
#include <sys/mman.h>
#include <unistd.h>
#include <utility>

namespace engine::Files {
namespace {

Path folder;
// Atomic, since an Incoming can fail on the network thread while another thread asks.
std::atomic<bool> diskWasFull;

Path userFolder() {
    // SDL hands over the text, so SDL_free must release it. It is null when SDL finds no folder,
    // and a relative "data" stands in.
    const std::unique_ptr<char, void (*)(void*)> path(SDL_GetPrefPath("", "tactics"), SDL_free);
    return path ? Path(path.get()) : Path("data");
}

bool check(const std::error_code& error, const Path& path) {
    if (error) logError(path.string() + ": " + error.message());
    return !error;
}

} // namespace

const Path& dataFolder() {
    // SDL is asked at first use only; a folder that was set before then stays.
    if (folder.empty()) folder = userFolder();
    return folder;
}

void setDataFolder(Path path) {
    // Made absolute, so a later change of the working folder doesn't move the data.
    folder = std::filesystem::absolute(path);
}

bool claimDataFolder() {
    std::error_code error;
    std::filesystem::create_directories(dataFolder(), error);
    // Stays open. Programs that this one starts don't get it, or one that lingers would keep the folder.
    const int handle = open(dataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only a lock held by another process counts as a refusal. A folder that cannot be opened or
    // locked for some other reason still lets the app start. The system drops the lock when the
    // process ends, even after a crash.
    return handle < 0 || flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

std::optional<Path> join(const Path& folder, std::string_view outsideName) {
    // Archives made elsewhere may part their folders with the other slash.
    std::string name(outsideName);
    // Must come before the checks: only now does "a\..\b" fall into parts, one of them "..".
    std::ranges::replace(name, '\\', '/');
    const Path inside(name);
    // Compares whole parts, so "a..b" passes and "a/../b" doesn't.
    const bool leaves = inside.is_absolute() || std::ranges::find(inside, Path("..")) != inside.end();
    // A zero character would end the path early in calls that take a C string, such as open().
    if (name.empty() || leaves || name.find('\0') != std::string::npos) return std::nullopt;
    return folder / inside;
}

std::optional<std::string> read(const Path& file) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error)) return std::nullopt;
    // Opened at its end, so that tellg() gives the size.
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    std::string content(in ? size_t(in.tellg()) : 0, '\0');
    // A failed opening or a read that comes up short leaves the stream in a failed state, so the
    // one test below covers both.
    in.seekg(0).read(content.data(), std::streamsize(content.size()));
    if (in) return content;
    logError(file.string() + ": cannot be read");
    return std::nullopt;
}

std::optional<Bytes> map(const Path& file) {
    std::error_code error;
    const size_t size = std::filesystem::file_size(file, error);
    if (error) return std::nullopt;
    constexpr size_t worthMapping = 64 << 10; // fewer bytes are copied sooner than mapped and given back
    // 65535 bytes are read, 65536 are mapped. This also keeps empty files away from mmap(), which
    // refuses a length of 0.
    if (size < worthMapping) return read(file);
    const int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    void* const start = handle < 0 ? MAP_FAILED : mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
    // The mapping stays valid without the handle.
    if (handle >= 0) close(handle);
    if (start == MAP_FAILED) {
        logError(file.string() + ": " + std::strerror(errno));
        return std::nullopt;
    }
    // munmap() needs the length again, so the deleter carries it. The pages go when the last copy
    // of the Bytes does.
    const std::shared_ptr<const void> keeper(start, [size](void* mapped) { munmap(mapped, size); });
    return Bytes(keeper, {static_cast<const char*>(start), size});
}

bool write(const Path& file, std::string_view content) {
    Incoming incoming(file);
    return incoming.add(content) && incoming.complete();
}

bool move(const Path& from, const Path& to) {
    std::error_code error;
    std::filesystem::create_directories(to.parent_path(), error);
    // A rename cannot cross file systems; such a move fails and leaves the source where it was.
    if (!error) std::filesystem::rename(from, to, error);
    return check(error, from);
}

bool remove(const Path& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
    return check(error, path);
}

std::vector<Path> list(const Path& folder) {
    std::vector<Path> files;
    std::error_code error;
    if (!std::filesystem::exists(folder, error)) return files;
    // The error code variants keep the walk from throwing. An error ends it, and the files found
    // until then are still returned.
    for (std::filesystem::recursive_directory_iterator each(folder, error), end; !error && each != end;
         each.increment(error))
        if (std::error_code unknown; each->is_regular_file(unknown)) files.push_back(each->path());
    check(error, folder);
    // The system lists a folder in no particular order.
    std::ranges::sort(files);
    return files;
}

bool hasRoom(Path folder, double bytes) {
    while (!exists(folder) && folder.has_relative_path()) folder = folder.parent_path();
    // The loop above has climbed to the nearest folder that exists, since space() needs one: for
    // /a/b/c with only /a there, it asks about /a.
    const bool fits = bytes <= double(std::filesystem::space(folder).available);
    if (!fits) diskWasFull = true;
    return fits;
}

bool takeDiskFull() {
    // Reads and clears in one step, so a failure that another thread reports in between isn't
    // lost.
    return diskWasFull.exchange(false);
}

bool settle(const Path& folder) {
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Flushes the whole file system that holds the folder, which covers all files finished with
    // completeUnsettled() there.
    const bool settled = handle >= 0 && syncfs(handle) == 0;
    if (!settled) logError(folder.string() + ": cannot be settled: " + std::strerror(errno));
    if (handle >= 0) close(handle);
    return settled;
}

Incoming::Incoming(Path file) : file_(std::move(file)) {
    static std::atomic<int> count; // two writers of one file do not meet in one temporary file
    // For "map.bin" this gives a name like "map.bin.812-3.part". It lies in the target's folder,
    // so the rename stays within one file system and replaces the target in one step.
    temporary_ = file_.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".part";
    std::error_code error;
    std::filesystem::create_directories(file_.parent_path(), error);
    // If the folders could not be made, this fails too and reports it. The handle then stays -1,
    // and add() and complete() return false.
    handle_ = open(temporary_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (handle_ < 0) fail("cannot be created");
}

Incoming::~Incoming() {
    // Already -1 after completion or failure. Otherwise the file was given up halfway, and its
    // temporary part goes.
    if (handle_ < 0) return;
    close(handle_);
    unlink(temporary_.c_str());
}

// Call it right after the call that failed, while errno still tells why. It drops the temporary
// file and sets the handle to -1, so later calls return false without logging again.
bool Incoming::fail(const char* what) {
    if (errno == ENOSPC || errno == EDQUOT || errno == EFBIG) diskWasFull = true;
    logError(file_.string() + ": " + what + ": " + std::strerror(errno));
    if (handle_ >= 0) {
        close(handle_);
        unlink(temporary_.c_str());
    }
    handle_ = -1;
    return false;
}

bool Incoming::add(std::string_view piece) {
    if (handle_ < 0) return false;
    while (!piece.empty()) {
        const ssize_t written = ::write(handle_, piece.data(), piece.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return fail("cannot be written");
        // The system may take only a part: of 10 bytes with 6 written, the last 4 go round again.
        piece.remove_prefix(size_t(written));
    }
    return true;
}

bool Incoming::complete() {
    // Without this, a power cut could leave the new name with nothing in it.
    if (handle_ >= 0 && fsync(handle_) != 0) return fail("cannot be stored");
    return completeUnsettled();
}

bool Incoming::completeUnsettled() {
    if (handle_ < 0) return false;
    // The handle is still open here, so that fail() can close it and delete the temporary file.
    if (rename(temporary_.c_str(), file_.c_str()) != 0) return fail("cannot be stored");
    // With -1 the destructor has nothing left to delete.
    close(std::exchange(handle_, -1));
    return true;
}

} // namespace engine::Files
