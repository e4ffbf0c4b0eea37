// Writes rigs, and lists names and sounds in the game's index.
#include "tools/pack/index.h"

#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/pack/image.h"

namespace fs = std::filesystem;

Json readJson(const fs::path& file) {
    std::ifstream in(file);
    try {
        return Json::parse(in);
    } catch (const Json::exception& fault) {
        throw std::runtime_error(file.string() + ": " + fault.what());
    }
}

namespace {

// If a rig's file names another rig in `like`, it contains only the differences from that rig.
Json whole_rig(const std::map<std::string, fs::path>& files, const std::string& name) {
    if (!files.contains(name)) throw std::runtime_error("there is no rig " + name);
    Json own = readJson(files.at(name));
    if (!own.contains("like")) return own;
    Json rig = whole_rig(files, own["like"]);
    for (auto& [key, value] : own.items())
        if (value.is_object())
            for (auto& [inner, what] : value.items()) rig[key][inner] = what;
        else
            rig[key] = value;
    return rig;
}

Json packed_rig(const Json& rig) {
    Json bones = Json::array(), movements = Json::array();
    std::map<std::string, int> number;
    while (number.size() < rig["bones"].size()) {
        size_t before = number.size();
        for (auto& [name, bone] : rig["bones"].items()) {
            std::string parent = bone.value("parent", "");
            if (number.contains(name) || (!parent.empty() && !number.contains(parent))) continue;
            number[name] = int(bones.size());
            Json one = {{"name", name}, {"parent", parent.empty() ? -1 : number[parent]}};
            for (auto [what, rest] : {std::pair{"x", 0}, {"y", 0}, {"r", 0}, {"sx", 1}, {"sy", 1}, {"a", 1}})
                one[what] = bone.value(what, Json(rest));
            bones.push_back(one);
        }
        if (number.size() == before)
            throw std::runtime_error("a bone's parent is missing, or one of the bones below it");
    }
    for (auto& [name, move] : rig["movements"].items()) {
        Json events = Json::array(), tracks = Json::array();
        for (Json event : move.value("events", Json::array())) {
            event["bone"] = number.at(event["bone"]);
            events.push_back(event);
        }
        double length = move["time"].back();
        auto add = [&](const Json& table, double until) {
            for (auto& [channel, values] : table["keys"].items()) {
                size_t dot = channel.find('.');
                Json keys = Json::array();
                double from = 0;
                do
                    for (size_t i = 0; i < values.size(); ++i)
                        if (!values[i].is_null())
                            keys.push_back({from + double(table["time"].at(i)), values[i],
                                            table["ease"].is_array() ? table["ease"].at(i) : table["ease"]});
                while ((from += double(table["time"].back())) < until);
                tracks.push_back({{"bone", number.at(channel.substr(0, dot))},
                                  {"what", channel.substr(dot + 1)},
                                  {"keys", keys}});
            }
        };
        add(move, length);
        // `always` has the short animations of flags and fires, which repeat during every movement.
        for (const Json& round : rig.value("always", Json::array())) add(round, length);
        movements.push_back({{"name", name},
                             {"length", length},
                             {"loop", move.value("loop", false)},
                             {"events", events},
                             {"tracks", tracks}});
    }
    Json out = {{"bones", bones}, {"movements", movements}};
    for (const char* word : {"at", "behind"})
        if (rig.contains(word)) out[word] = rig[word];
    return out;
}

} // namespace

void packRigs(const fs::path& workshop, const std::set<std::string>& wanted, const fs::path& out) {
    std::map<std::string, fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(workshop))
        if (entry.path().extension() == ".json" && entry.path().parent_path().filename() == "rigs")
            files[entry.path().stem()] = entry.path();
    for (const std::string& name : wanted) try {
            save(out / "rigs" / (name + ".json"), packed_rig(whole_rig(files, name)).dump());
        } catch (const std::exception& fault) {
            throw std::runtime_error("rig " + name + ": " + fault.what());
        }
}

// Each line of content/paths has two columns, separated by a tab. It maps a path to a name in the index, or a
// skeleton's movement to a figure's: "loading Animation2", "figure/courier cheers". If the second column ends
// with "once", the movement does not repeat.
void packNames(const fs::path& folder, Json& index) {
    std::set<fs::path> files;
    if (fs::exists(folder))
        for (auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ".tsv") files.insert(entry.path());
    Json &paths = index["paths"] = Json::object(), &skeletons = index["skeletons"] = Json::object();
    for (const fs::path& file : files) {
        std::ifstream in(file);
        for (std::string line; std::getline(in, line);) {
            size_t tab = line.find('\t');
            if (tab == line.npos) continue;
            std::string name = line.substr(0, tab), ours = line.substr(tab + 1);
            std::istringstream words(ours);
            std::string figure, movement, once;
            words >> figure >> movement >> once;
            if (movement.empty()) {
                paths[name] = figure;
                continue;
            }
            size_t space = name.find(' ');
            Json one = {name.substr(space + 1), figure, movement};
            if (!once.empty()) one.push_back(once);
            skeletons[name.substr(0, space)].push_back(one);
        }
    }
}

void packSounds(const fs::path& out, Json& index) {
    Json& sounds = index["sounds"] = Json::object();
    std::set<std::string> names;
    for (const char* folder : {"music", "sound"})
        if (fs::exists(out / folder))
            for (auto& entry : fs::directory_iterator(out / folder))
                if (entry.path().extension() == ".ogg")
                    names.insert(std::string(folder) + "/" + entry.path().stem().string());
    for (const std::string& name : names) sounds[name] = name + ".ogg";
}
