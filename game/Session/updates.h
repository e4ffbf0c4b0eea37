// Finds, downloads and installs content updates. An update is installed only if a trusted key has signed it
// and its package is complete and unchanged.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Session/downloads.h"

class Session;

/// An entry of the list of versions, such as "9.1/300|".
struct Version {
    std::string name;    ///< digits with at most one dot
    double number = 0;   ///< a decimal number: 9.10 equals 9.1 and is less than 9.9
    Count kilobytes = 0; ///< size of the download
};
/// Parses a list of versions and skips invalid entries.
std::vector<Version> readVersions(std::string_view list);

/// Converts bytes to hexadecimal text. The hashes, signatures and public keys of updates are written in this
/// form.
std::string hexOf(const unsigned char* bytes, std::size_t size);

class Updates {
public:
    explicit Updates(Session& session);

    /// Asks the gateway for the address of the update server, reads its list of versions, and opens the
    /// loading screen. If nothing is newer than the content in use, calls `upToDate` instead, if set.
    void CheckBNeedUpdate(std::function<void()> upToDate = {});
    /// Whether the gateway has not replied to CheckBNeedUpdate() yet. Until it has, nobody may log in,
    /// because his content may be too old for the servers.
    bool due() const { return isDue; }

    /// The entries of a list of versions that are newer than the content in use.
    std::vector<Version> newer(std::string_view list) const;
    /// The URL of the description (`ver.ini`) of the first of these versions. "" if that version is not newer
    /// than the content in use, or if `versions` is empty.
    std::string addressOf(const std::vector<Version>& versions) const;
    /// Reads an update's description and reports whether it is valid. StartUpdate() then installs the update.
    void CheckUpdate(const std::string& address);
    void StartUpdate();
    /// Whether nothing is being downloaded.
    bool quiet() const { return downloads.quiet(); }

    enum class Report {
        Ready = 1,     ///< the update can be downloaded
        Progress = 2,  ///< `done` of `total` bytes have arrived
        Installed = 3, ///< the update is installed and in use
        GaveUp = 4,    ///< the update could not be downloaded or installed
        Refused = 5,   ///< wrong signature, version, size or hash; nothing was changed
    };
    std::function<void(Count done, Count total, Report)> ShowDownLoadLayer;

private:
    /// What an update's description says about its package.
    struct Package {
        std::string version, address, hash;
        Count size = 0;
    };
    std::optional<Package> readDescription(const std::string& text, const std::string& address) const;
    /// The version in use: that of the last update or of the build, whichever is higher.
    double current() const;
    std::filesystem::path folder() const;
    bool unpack(const std::filesystem::path& file, const std::filesystem::path& into) const;
    void install(const std::string& version, const std::filesystem::path& file);
    void report(Report what, Count done = 0, Count total = 0);

    Session& session;
    Downloads downloads;
    Life asking;
    bool isDue = false;
    std::optional<Package> ready;
};
