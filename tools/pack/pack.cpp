// Packs the painted pictures into the textures and the index that the game reads. workshop/packed.md
// describes their format.
//
//   pack PAINTED PROJECT OUT      the folder of painted pictures, the project's root, the folder to write to
//
// Only pictures that have changed are packed again, and those that share textures with them.
#include <algorithm>
#include <atomic>
#include <climits>
#include <cmath>
#include <functional>
#include <iostream>
#include <map>
#include <thread>

#include "tools/pack/image.h"
#include "tools/pack/index.h"

namespace fs = std::filesystem;

namespace {

constexpr int formatVersion = 2; // increase it to have unchanged pictures packed again
constexpr int maxTextureSize = 4096;

// A page is a large texture that many small pictures share.
constexpr int pageSize = 2048;
constexpr int gap = 2; // pixels on each side of a picture on a page, filled with copies of its edge pixels

// Folders whose small pictures share pages, because screens use many of them at once. Maps each folder to the
// name of its pages.
const std::map<std::string, std::string> shared = {
    {"kit", "kit"}, {"bar", "kit"}, {"number", "kit"}, {"map", "map"}};
constexpr double smallArea = 350 * 350; // in pixels; only pictures with a smaller area share pages

Json facts(const Json& painted, std::initializer_list<const char*> names) {
    Json out;
    for (const char* name : names)
        if (painted.contains(name)) out[name] = painted[name];
    return out;
}

Json json(Rect r) { return {r.x, r.y, r.w, r.h}; }

// The picture, without large transparent margins, and its entry in the index.
std::pair<Image, Json> picture(const Image& image, const Json& painted) {
    Json entry = facts(painted, {"scale", "box", "slice", "edge", "glyphs"});
    Rect r = image.all();
    if (!entry.contains("slice") && !entry.contains("glyphs")) {
        Rect tight = visiblePart(image, r);
        if (tight.w * tight.h < r.w * r.h * 9 / 10) {
            double scale = painted["scale"];
            entry["trim"] = {tight.x / scale, tight.y / scale};
            r = tight;
        }
    }
    Image out = crop(image, r);
    bleed(out);
    return {out, entry};
}

// Returns an image with a figure's parts, and the figure's entry in the index. The parts lose their
// transparent margins, and identical parts are stored only once.
std::pair<Image, Json> figure(const Image& image, const Json& painted) {
    double scale = painted["scale"];
    Json slots = Json::array();
    std::vector<std::pair<Rect, Rect>> parts; // area on the painted sheet, and on the packed one
    std::vector<size_t> partIndex;
    for (const Json& slot : painted["slots"]) {
        auto pixels = [&](int i) { return double(slot[size_t(i)]) * scale; };
        Rect cell{int(std::floor(pixels(1))), int(std::floor(pixels(2))), 0, 0};
        cell.w = std::min(int(std::ceil(pixels(1) + pixels(3))), image.w) - cell.x;
        cell.h = std::min(int(std::ceil(pixels(2) + pixels(4))), image.h) - cell.y;
        Rect r = visiblePart(image, cell);
        auto same = [&](const std::pair<Rect, Rect>& other) {
            const Rect& o = other.first;
            if (o.w != r.w || o.h != r.h) return false;
            for (int y = 0; y < r.h; ++y)
                if (!std::equal(
                        &image.at(r.x, r.y + y), &image.at(r.x, r.y + y) + r.w, &image.at(o.x, o.y + y)))
                    return false;
            return true;
        };
        auto found = std::find_if(parts.begin(), parts.end(), same);
        partIndex.push_back(size_t(found - parts.begin()));
        if (found == parts.end()) parts.push_back({r, {0, 0, r.w, r.h}});
        auto hundredths = [](double n) { return std::round(n * 100) / 100; };
        slots.push_back({slot[0], 0, 0, r.w, r.h, hundredths(pixels(1) + pixels(5) - r.x),
                         hundredths(pixels(2) + pixels(6) - r.y)});
    }
    std::vector<Rect*> rects;
    int area = 0, width = 1, height = 0;
    for (auto& [from, onto] : parts)
        rects.push_back(&onto), area += onto.w * onto.h, width = std::max(width, onto.w);
    int best = INT_MAX, chosen = width;
    for (int root = int(std::sqrt(area)), w = std::max(width, root); w <= std::max(width, root * 3 / 2);
         w += std::max(4, root / 32))
        if (int h = arrange(rects, w); w * h < best && h <= pageSize) best = w * h, chosen = w;
    height = arrange(rects, chosen);
    Image out(chosen, height);
    for (auto& [from, onto] : parts) paste(out, crop(image, from), onto.x, onto.y);
    bleed(out);
    for (size_t i = 0; i < slots.size(); ++i)
        slots[i][1] = parts[partIndex[i]].second.x, slots[i][2] = parts[partIndex[i]].second.y;
    Json entry = facts(painted, {"scale", "size", "rig"});
    entry["slots"] = slots;
    return {out, entry};
}

struct Job {
    std::string name, folder;
    const Json* painted;
    Json entry;  // the picture's entry in the index
    Image image; // kept only until its page is written
};

// Fills pages with a group's pictures, the tallest first, and the gaps with copies of their edge pixels.
void fillPages(const std::string& group, std::vector<Job*> jobs, const fs::path& out) {
    std::stable_sort(jobs.begin(), jobs.end(), [](Job* a, Job* b) { return a->image.h > b->image.h; });
    for (int number = 1; !jobs.empty(); ++number) {
        std::vector<Rect> places;
        std::vector<Rect*> rects;
        auto lay = [&](size_t n) {
            places.assign(n, {}), rects.clear();
            for (size_t i = 0; i < n; ++i)
                places[i] = {0, 0, jobs[i]->image.w + 2 * gap, jobs[i]->image.h + 2 * gap},
                rects.push_back(&places[i]);
            return arrange(rects, pageSize);
        };
        size_t fits = 1, fails = jobs.size() + 1;
        while (fails - fits > 1) (lay((fits + fails) / 2) <= pageSize ? fits : fails) = (fits + fails) / 2;
        Image page(pageSize, lay(fits));
        std::string file = "pages/" + group + "-" + std::to_string(number) + ".qoi";
        for (size_t i = 0; i < fits; ++i) {
            const Image& image = jobs[i]->image;
            const Rect& r = places[i];
            for (int y = 0; y < r.h; ++y)
                for (int x = 0; x < r.w; ++x)
                    page.at(r.x + x, r.y + y) =
                        image.at(std::clamp(x - gap, 0, image.w - 1), std::clamp(y - gap, 0, image.h - 1));
            jobs[i]->entry["file"] = file;
            jobs[i]->entry["rect"] = json({r.x + gap, r.y + gap, image.w, image.h});
        }
        save(out / file, page);
        jobs.erase(jobs.begin(), jobs.begin() + std::ptrdiff_t(fits));
    }
}

void inParallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            for (size_t at; (at = next++) < count;) work(at);
        });
}

void pack(const fs::path& painted, const fs::path& project, const fs::path& out) {
    Json list = readJson(painted / "index.json")["pictures"];
    fs::path memoryFile = painted / "packed.json";
    Json memory = fs::exists(memoryFile) ? readJson(memoryFile) : Json::object();
    if (memory.value("form", 0) != formatVersion) memory = Json::object();
    // For each picture of the last run: what paint.py wrote about it, and its entry in the game's index.
    Json before = memory.value("entries", Json::object());

    std::vector<Job> jobs;
    std::map<std::string, std::vector<Job*>> groups;
    for (auto& [name, facts] : list.items())
        jobs.push_back({name, name.substr(0, name.find('/')), &facts, {}, {}});
    auto shares = [](const Job& job) {
        const Json& p = *job.painted;
        return shared.contains(job.folder) && !p.contains("slots") &&
               double(p["box"][2]) * double(p["box"][3]) * double(p["scale"]) * double(p["scale"]) <
                   smallArea;
    };
    auto unchanged = [&](const Job& job) {
        if (!before.contains(job.name) || before[job.name][0] != *job.painted) return false;
        std::string file = before[job.name][1]["file"];
        return file.starts_with("pages/") == shares(job) && fs::exists(out / file);
    };
    for (Job& job : jobs)
        if (shares(job)) groups[shared.at(job.folder)].push_back(&job);
    // All pictures of the groups in which something has changed. The pages of these groups are packed again.
    std::set<const Job*> repacked;
    for (auto& [group, members] : groups) {
        size_t had = 0;
        for (auto& [name, entry] : before.items())
            had += entry[1]["file"].get<std::string>().starts_with("pages/" + group + "-");
        if (had != members.size() ||
            !std::all_of(members.begin(), members.end(), [&](Job* job) { return unchanged(*job); }))
            repacked.insert(members.begin(), members.end());
    }

    std::atomic<int> faults = 0;
    inParallel(jobs.size(), [&](size_t i) {
        Job& job = jobs[i];
        try {
            if (!repacked.contains(&job) && unchanged(job)) {
                job.entry = before[job.name][1];
                return;
            }
            Image image = load(painted / (*job.painted)["png"].get<std::string>());
            std::tie(job.image, job.entry) =
                job.painted->contains("slots") ? figure(image, *job.painted) : picture(image, *job.painted);
            if (job.image.w > maxTextureSize || job.image.h > maxTextureSize)
                throw std::runtime_error(
                    job.name + " is too large for a texture; paint it with fewer pixels per unit");
            if (repacked.contains(&job)) return;
            job.entry["file"] = job.name + ".qoi";
            if (!job.entry.contains("slots")) job.entry["rect"] = json(job.image.all());
            save(out / (job.name + ".qoi"), job.image);
            job.image = {};
        } catch (const std::exception& fault) {
            std::cerr << fault.what() + std::string("\n");
            ++faults;
        }
    });
    if (faults) throw std::runtime_error("some pictures could not be packed");
    for (auto& [group, members] : groups)
        if (repacked.contains(members.front())) fillPages(group, members, out);

    Json index = {{"pictures", Json::object()}, {"figures", Json::object()}}, entries = Json::object();
    std::set<std::string> rigs, files;
    for (Job& job : jobs) {
        index[job.entry.contains("slots") ? "figures" : "pictures"][job.name] = job.entry;
        entries[job.name] = {*job.painted, job.entry};
        files.insert(job.entry["file"]);
        if (job.entry.contains("rig")) rigs.insert(job.entry["rig"]);
    }
    for (auto& [name, entry] : before.items()) // deletes textures that are no longer in use
        if (std::string file = entry[1]["file"]; !files.contains(file)) fs::remove(out / file);
    packRigs(project / "workshop", rigs, out);
    packNames(project / "content/paths", index);
    packSounds(out, index);
    save(out / "index.json", index.dump());
    save(memoryFile, Json{{"form", formatVersion}, {"entries", entries}}.dump());
}

} // namespace

int main(int count, char** words) {
    if (count != 4) return std::cerr << "usage: pack PAINTED PROJECT OUT\n", 2;
    try {
        pack(words[1], words[2], words[3]);
    } catch (const std::exception& fault) {
        return std::cerr << fault.what() << "\n", 1;
    }
}
