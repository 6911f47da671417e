// The archives of the content host, and the names under which their bundles are installed.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

using EVP_MD = struct evp_md_st;

// Hears how an archive is unpacked or made, on the thread that does it.
class IZipManagerInterface {
public:
    virtual ~IZipManagerInterface() = default;
    virtual void ZipProcessFile(const std::string& /*name*/) {}
    virtual void ZipProgress(const std::string& /*name*/, uint64_t /*done*/, uint64_t /*size*/) {}
    virtual void ZipCompletedFile(const std::string& /*name*/) {}
    virtual void ZipProcessDirectory(const std::string& /*name*/) {}
    virtual void ZipFileFailure(const std::string& /*name*/, const std::string& /*reason*/) {}
    virtual void ZipDirectoryFailure(const std::string& /*name*/, const std::string& /*reason*/) {}
    // Always the last one.
    virtual void ZipEndedProcess() {}
};

// All archives have the password that the client shares with the content host. Every operation may run on any
// thread.
class ZipManager {
public:
    using Path = std::filesystem::path;

    // Unpacks all files below a folder. One that fails is reported, and the others go on; a file appears only
    // when it is complete and its checksum holds. An archive that holds more than the disk has room for, or a
    // hundred times its own size, fails as a whole.
    static void Extract(IZipManagerInterface& events, const Path& zipFile, const Path& folder);
    // Packs the files below a folder whose names match the filter, a regular expression; an empty one takes
    // all.
    static void Compress(
        IZipManagerInterface& events, const Path& zipFile, const Path& folder, const std::string& filter);
    // The files in an archive, in its order. Throws when it cannot be opened.
    static std::vector<std::string> FileList(const Path& zipFile);

    // The name of a bundle's installed file, from the bundle's name in small letters.
    static std::string GetSHA256(std::string_view text);
    // A plain hash in the same letters: GetHashString(text, EVP_sha1()).
    static std::string GetHashString(std::string_view text, const EVP_MD* algorithm);
};
