// Files on the device. A write that is cut off at any moment leaves the old content or the new one, never a
// part. What fails is logged with its path and returns false or none.
#pragma once

#include "engine/file/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::Files {

using Path = std::filesystem::path;

// The folder of everything the app keeps: one for each user of the machine, unless set otherwise.
const Path& dataFolder();
void setDataFolder(Path folder);
// False when the app is open already on the same folder: two would overwrite each other's data. Otherwise the
// folder is this one's until it ends, however it does.
bool claimDataFolder();

// The path of a name that came from outside (a server, an archive) below a folder. None when it would lead
// elsewhere: an empty or absolute name, or one with a ".." in it.
std::optional<Path> join(const Path& folder, std::string_view outsideName);

// None when the file is missing, without a word in the log.
std::optional<std::string> read(const Path& file);

// The same without a copy of a large one: each part comes from the disk when somebody first looks at it. For
// files that are replaced as a whole, never written in place.
std::optional<Bytes> map(const Path& file);

// Creates the folders on the way.
bool write(const Path& file, std::string_view content);

// Replaces a file of that name, and creates the folders on the way.
bool move(const Path& from, const Path& to);

// A file, or a folder with everything in it. A missing one counts as removed.
bool remove(const Path& path);

// All files below a folder and its sub-folders, sorted. None when there is no such folder.
std::vector<Path> list(const Path& folder);

// Whether so many bytes fit where a folder lies or will lie.
bool hasRoom(Path folder, double bytes);

// Whether the disk has had no room for something since this was last asked.
bool takeDiskFull();

// Waits until no power cut can take away what was written below a folder.
bool settle(const Path& folder);

// A file that comes in pieces. It takes the place of an old one only when it is complete.
class Incoming {
public:
    explicit Incoming(Path file);
    ~Incoming();
    Incoming(const Incoming&) = delete;
    Incoming& operator=(const Incoming&) = delete;

    // False from the first failure on: the disk is full, the folder cannot be written.
    bool add(std::string_view piece);
    bool complete();
    // For many files at once: a power cut may still empty this one, until settle() has made all of them safe.
    // That takes a moment for the lot, instead of one for each.
    bool completeUnsettled();

private:
    bool fail(const char* what);

    Path file_, temporary_;
    int handle_ = -1;
};

} // namespace engine::Files
