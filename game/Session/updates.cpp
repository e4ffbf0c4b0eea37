// An update's description, `ver.ini`, has the lines "version", "package", "size" and "hash", then a
// "signature" of the lines above it. The package is a sequence of files, each preceded by a line with its
// size and path.
#include "game/Session/updates.h"

#include <sodium.h>

#include <algorithm>
#include <charconv>
#include <fstream>

#include "engine/files.h"
#include "engine/log.h"
#include "game/Session/session.h"
#include "game/serverDB/DataTable.h"

namespace fs = std::filesystem;

std::string hexOf(const unsigned char* bytes, std::size_t size) {
    std::string text(size * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), bytes, size);
    text.pop_back();
    return text;
}

namespace {

/// Decodes a hexadecimal text; returns {} unless it gives exactly `size` bytes.
std::vector<unsigned char> bytesOf(std::string_view text, std::size_t size) {
    std::vector<unsigned char> bytes(size);
    std::size_t found = 0;
    const char* end = nullptr;
    if (sodium_hex2bin(bytes.data(), size, text.data(), text.size(), nullptr, &found, &end) != 0 ||
        found != size || end != text.data() + text.size())
        return {};
    return bytes;
}

std::optional<double> versionNumber(std::string_view name) {
    double number = 0;
    auto [end, error] =
        std::from_chars(name.data(), name.data() + name.size(), number, std::chars_format::fixed);
    bool plain =
        name.size() < 16 &&
        std::all_of(name.begin(), name.end(), [](char c) { return c == '.' || (c >= '0' && c <= '9'); });
    return plain && error == std::errc() && end == name.data() + name.size()
               ? std::optional(number)
               : std::nullopt;
}

/// The path of a version's description.
std::string pathOf(const std::string& version) { return "/pub/" + version + "/ver.ini"; }

} // namespace

std::vector<Version> readVersions(std::string_view list) {
    // Each entry may be on a line of its own. Some editors begin the file with a byte order mark.
    auto trimmed = [](std::string_view text) {
        constexpr std::string_view blanks = "\ufeff \t\r\n";
        text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
        return text.substr(0, text.find_last_not_of(blanks) + 1);
    };
    std::vector<Version> versions;
    for (auto bar = list.find('|'); bar != list.npos; bar = list.find('|')) {
        auto entry = list.substr(0, bar);
        list.remove_prefix(bar + 1);
        auto slash = std::min(entry.find('/'), entry.size());
        auto name = trimmed(entry.substr(0, slash));
        if (auto number = versionNumber(name))
            versions.push_back({std::string(name), *number,
                                toNumber(trimmed(entry.substr(std::min(slash + 1, entry.size()))))});
    }
    return versions;
}

Updates::Updates(Session& session) : session(session), downloads(session.scheduler) {
    if (sodium_init() < 0) engine::log("cannot verify updates: libsodium did not start");
    // Installed updates override the build's content, and newer ones override older ones. Updates that are
    // not newer than this build are ignored.
    std::error_code error;
    std::vector<std::pair<double, fs::path>> installed;
    for (const auto& one : fs::directory_iterator(folder(), error))
        if (auto number = versionNumber(one.path().filename().string());
            number > versionNumber(session.data.g_CUR_VERSION))
            installed.emplace_back(*number, one.path());
    std::sort(installed.begin(), installed.end());
    for (const auto& [number, path] : installed) engine::addContent(path);
    // If the player has deleted updates, they are offered again.
    session.store.set(CommonData::g_MYKEY_OF_VERSION,
                      installed.empty() ? engine::Json() : installed.back().second.filename().string());
}

/// Returns an empty path if the client saves nothing.
fs::path Updates::folder() const { return session.files.empty() ? fs::path() : session.files / "updates"; }

double Updates::current() const {
    return std::max(versionNumber(session.store.text(CommonData::g_MYKEY_OF_VERSION)),
                    versionNumber(session.data.g_CUR_VERSION))
        .value_or(0);
}

std::vector<Version> Updates::newer(std::string_view list) const {
    auto versions = readVersions(list);
    std::erase_if(versions, [this](const Version& version) { return version.number <= current(); });
    return versions;
}

void Updates::report(Report what, Count done, Count total) {
    if (ShowDownLoadLayer) ShowDownLoadLayer(done, total, what);
}

void Updates::CheckBNeedUpdate(std::function<void()> upToDate) {
    asking.restart();
    isDue = true;
    session.network.repeatAfterBreak([=, this] { CheckBNeedUpdate(upToDate); });
    auto waiting = session.packets.overlay();
    auto open = [=, this](const std::string& list) {
        bool update = !newer(list).empty();
        update || !upToDate ? session.scenes.showLoading(list, update) : upToDate();
    };
    auto answered = [=, this](const std::vector<std::string>& address) {
        isDue = false;
        session.network.repeatAfterBreak({});
        session.network.ResetNetWork();
        if (address.empty() || address[0].empty()) return open("");
        downloads.fetchText(address[0] + "/rootver.ini", [open, waiting](std::string list) { open(list); });
    };
    Packet_GetFtpUrl.ask(asking, {}, answered, [=, this](int code) {
        if (code == connectionLost) return;
        if (code == unreadable) return answered({});
        session.network.leave();
        session.scenes.quit();
    });
}

std::string Updates::addressOf(const std::vector<Version>& versions) const {
    if (versions.empty() || versions[0].number <= current()) return "";
    return session.data.g_szFtpUrl + pathOf(versions[0].name);
}

std::optional<Updates::Package> Updates::readDescription(const std::string& text,
                                                         const std::string& address) const {
    auto refuse = [&](std::string_view why) {
        engine::log("rejected {}: {}", address, why);
        return std::nullopt;
    };
    auto last = text.rfind("\nsignature ");
    if (last == text.npos) return refuse("no signature");
    auto end = std::min(text.find('\n', last + 1), text.size());
    auto signature = bytesOf(std::string_view(text).substr(last + 11, end - last - 11), crypto_sign_BYTES);
    std::string_view above(text.data(), last + 1);
    bool trusted = std::any_of(
        session.data.updateKeys.begin(), session.data.updateKeys.end(), [&](const std::string& key) {
            auto bytes = bytesOf(key, crypto_sign_PUBLICKEYBYTES);
            return !signature.empty() && !bytes.empty() &&
                   crypto_sign_verify_detached(
                       signature.data(), reinterpret_cast<const unsigned char*>(above.data()), above.size(),
                       bytes.data()) == 0;
        });
    if (!trusted) return refuse("not signed with a key in updateKeys");

    auto value = [&](std::string_view name) -> std::string {
        for (auto line = above; !line.empty(); line.remove_prefix(std::min(line.find('\n') + 1, line.size())))
            if (line.starts_with(name) && line[name.size()] == ' ')
                return std::string(line.substr(name.size() + 1, line.find('\n') - name.size() - 1));
        return "";
    };
    Package package{value("version"), address.substr(0, address.rfind('/') + 1) + value("package"),
                    value("hash"), toNumber(value("size"))};
    // Even a correctly signed description can be misused: somebody could offer an older version again, or
    // copy the description into another version's folder.
    auto number = versionNumber(package.version);
    if (!number || *number <= current() || !address.ends_with(pathOf(package.version)) || package.size <= 0)
        return refuse("its version is not newer or differs from its folder, or it has no size");
    return package;
}

void Updates::CheckUpdate(const std::string& address) {
    ready.reset();
    downloads.fetchText(address, [=, this](std::string text) {
        if (text.empty()) {
            engine::log("a newer version is listed, but \"{}\" under g_szFtpUrl cannot be read", address);
            return report(Report::GaveUp);
        }
        ready = readDescription(text, address);
        report(ready ? Report::Ready : Report::Refused);
    });
}

void Updates::StartUpdate() {
    if (!ready) return;
    Package package = *std::exchange(ready, {});
    if (folder().empty()) return report(Report::GaveUp);
    struct Arriving {
        std::ofstream out;
        crypto_generichash_state hash;
        Count size = 0;
    };
    fs::path file = folder() / "package.part";
    std::error_code error;
    fs::create_directories(folder(), error);
    auto arriving = std::make_shared<Arriving>();
    arriving->out.open(file, std::ios::binary | std::ios::trunc);
    crypto_generichash_init(&arriving->hash, nullptr, 0, crypto_generichash_BYTES);
    auto take = [=, this](std::string_view piece) {
        arriving->size += piece.size();
        if (arriving->size > package.size) return false;
        arriving->out.write(piece.data(), piece.size());
        crypto_generichash_update(
            &arriving->hash, reinterpret_cast<const unsigned char*>(piece.data()), piece.size());
        report(Report::Progress, arriving->size, package.size);
        return bool(arriving->out);
    };
    downloads.fetch(package.address, take, [=, this](bool whole) {
        unsigned char hash[crypto_generichash_BYTES];
        crypto_generichash_final(&arriving->hash, hash, sizeof hash);
        arriving->out.close();
        if (!arriving->out) // for example, the disk is full
            report(Report::GaveUp);
        else if (arriving->size == package.size && hexOf(hash, sizeof hash) == package.hash)
            install(package.version, file);
        else if (whole || arriving->size > package.size) {
            engine::log("rejected {}: its size or hash differs from ver.ini", package.address);
            report(Report::Refused);
        } else
            report(Report::GaveUp);
        std::error_code error;
        fs::remove(file, error);
    });
}

void Updates::install(const std::string& version, const fs::path& file) {
    // Each step is flushed to the disk before the next, so that an installed update is complete even after a
    // power cut.
    fs::path fresh = folder() / "new", place = folder() / version;
    std::error_code error;
    fs::remove_all(fresh, error);
    bool installed = unpack(file, fresh) && engine::flushToDisk(fresh);
    if (installed) {
        fs::remove_all(place, error);
        fs::rename(fresh, place, error);
        installed = !error && engine::flushToDisk(folder());
    }
    if (!installed) {
        engine::log("cannot install update {}", version);
        fs::remove_all(fresh, error);
        return report(Report::GaveUp);
    }
    engine::addContent(place);
    session.store.set(CommonData::g_MYKEY_OF_VERSION, version);
    session.store.flush();
    report(Report::Installed);
}

bool Updates::unpack(const fs::path& file, const fs::path& into) const {
    std::ifstream in(file, std::ios::binary);
    std::error_code error;
    fs::create_directories(into, error);
    std::size_t size = 0;
    for (std::string name; in >> size && in.get() == ' ' && std::getline(in, name);) {
        fs::path path(name);
        if (name.empty() || path.is_absolute() || std::find(path.begin(), path.end(), "..") != path.end())
            return false;
        fs::create_directories((into / path).parent_path(), error);
        std::ofstream out(into / path, std::ios::binary);
        char bytes[65536];
        for (; size > 0 && in; size -= std::min<std::size_t>(size, in.gcount())) {
            in.read(bytes, std::min(size, sizeof bytes));
            out.write(bytes, in.gcount());
        }
        if (size > 0 || !out.flush()) return false;
    }
    bool whole = in.eof();
    for (fs::recursive_directory_iterator at(into, error), end; whole && at != end; at.increment(error))
        whole = engine::flushToDisk(at->path());
    return whole && !error;
}
