// Content updates: which there are, and their installation. An update is installed only when one of the
// trusted keys has signed it and not a byte is missing or changed.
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
    double number = 0;   ///< 9.10 is 9.1, and less than 9.9
    Count kilobytes = 0; ///< to download
};
/// The entries of a list. What is no entry is left out.
std::vector<Version> readVersions(std::string_view list);

/// As the description of an update writes hash and signature, and the settings a key.
std::string hexOf(const unsigned char* bytes, std::size_t size);

class Updates {
public:
    explicit Updates(Session& session);

    /// Asks the gateway where updates lie, reads which there are, and opens the loading screen with that.
    void CheckBNeedUpdate();

    /// The entries of a list that are newer than the content in use.
    std::vector<Version> newer(std::string_view list) const;
    /// Where the first version of a list is described; "" when it is installed already or there is none.
    std::string addressOf(const std::vector<Version>& versions) const;
    /// Looks at one update, then waits for StartUpdate.
    void CheckUpdate(const std::string& address);
    void StartUpdate();
    /// Whether nothing is being downloaded.
    bool quiet() const { return downloads.quiet(); }

    enum class Report {
        Ready = 1,     ///< may be downloaded
        Progress = 2,  ///< so many bytes of so many
        Installed = 3, ///< and in use
        GaveUp = 4,    ///< cannot be had
        Refused = 5,   ///< is not what a trusted key has signed; nothing was changed
    };
    std::function<void(Count done, Count total, Report)> ShowDownLoadLayer;

private:
    /// What a version's description says of its package.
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
    std::optional<Package> ready;
};
