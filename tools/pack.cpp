// Packs what the workshop has painted for the game; workshop/packed.md tells the form that comes out.
//
//   pack PAINTED PROJECT OUT      the painted folder, the project's root, and where the game will read
//
// What was packed before from the same painting is taken over as it stands.
#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <span>
#include <sstream>
#include <thread>

#define QOI_IMPLEMENTATION
#define QOI_NO_STDIO
#include <qoi.h>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;    // the order of movements counts

namespace {

constexpr int form = 1;                 // raise it when the same painting must be packed anew
constexpr int page_size = 2048;
constexpr int widest = 4096;
constexpr int gap = 2;                  // between the pictures of a page; their edges are drawn out into it

// Small pictures of these folders share pages, because screens use them all the time and together.
const std::map<std::string, std::string> shared = {{"kit", "kit"}, {"bar", "kit"}, {"number", "kit"}, {"map", "map"}};
constexpr double small = 350 * 350;     // pixels

// --- pixels -------------------------------------------------------------------------------------------

struct Rect {
    int x = 0, y = 0, w = 0, h = 0;
    Json json() const { return {x, y, w, h}; }
};

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

struct Image {
    int w = 0, h = 0;
    std::vector<Pixel> pixels;

    Image() = default;
    Image(int w, int h) : w(w), h(h), pixels(size_t(w) * h) {}
    Pixel& at(int x, int y) { return pixels[size_t(y) * w + x]; }
    const Pixel& at(int x, int y) const { return pixels[size_t(y) * w + x]; }
};

Image load(const fs::path& file) {
    SDL_Surface* read = IMG_Load(file.c_str());
    SDL_Surface* rgba = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(read);
    if (!rgba)
        throw std::runtime_error(file.string() + " cannot be read: " + SDL_GetError());
    Image image(rgba->w, rgba->h);
    for (int y = 0; y < image.h; ++y)
        std::memcpy(&image.at(0, y), static_cast<uint8_t*>(rgba->pixels) + size_t(y) * rgba->pitch, size_t(image.w) * 4);
    SDL_FreeSurface(rgba);
    return image;
}

// A build folder may be a copy that shares its files with another one: never write into an existing file.
void save(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    fs::path fresh = file;
    fresh += ".new";
    std::ofstream out(fresh, std::ios::binary);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    out.close();
    if (!out)
        throw std::runtime_error(file.string() + " cannot be written");
    fs::rename(fresh, file);
}

void save(const fs::path& file, const Image& image) {
    qoi_desc about{unsigned(image.w), unsigned(image.h), 4, QOI_SRGB};
    int size = 0;
    std::unique_ptr<void, void (*)(void*)> bytes(qoi_encode(image.pixels.data(), &about, &size), std::free);
    save(file, std::string_view(static_cast<char*>(bytes.get()), size_t(size)));
}

Image cut(const Image& from, Rect r) {
    Image out(r.w, r.h);
    for (int y = 0; y < r.h; ++y)
        std::copy_n(&from.at(r.x, r.y + y), r.w, &out.at(0, y));
    return out;
}

void paste(Image& onto, const Image& piece, int x, int y) {
    for (int row = 0; row < piece.h; ++row)
        std::copy_n(&piece.at(0, row), piece.w, &onto.at(x, y + row));
}

// What can be seen within a rectangle, with a clear pixel around it as far as there is room.
Rect seen(const Image& image, Rect r) {
    int left = r.x + r.w, right = r.x - 1, top = r.y + r.h, bottom = r.y - 1;
    for (int y = r.y; y < r.y + r.h; ++y)
        for (int x = r.x; x < r.x + r.w; ++x)
            if (image.at(x, y).a > 1) {
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
    if (right < left)
        return {r.x, r.y, 1, 1};
    left = std::max(left - 1, r.x), top = std::max(top - 1, r.y);
    right = std::min(right + 1, r.x + r.w - 1), bottom = std::min(bottom + 1, r.y + r.h - 1);
    return {left, top, right - left + 1, bottom - top + 1};
}

// Gives clear pixels near an edge their neighbours' colour: smoothing would mix in black otherwise.
void bleed(Image& image) {
    for (int round = 0; round < 2; ++round) {
        std::vector<std::pair<size_t, Pixel>> found;
        for (int y = 0; y < image.h; ++y)
            for (int x = 0; x < image.w; ++x) {
                if (image.at(x, y) != Pixel{})
                    continue;
                int r = 0, g = 0, b = 0, n = 0;
                for (int v = std::max(y - 1, 0); v <= std::min(y + 1, image.h - 1); ++v)
                    for (int u = std::max(x - 1, 0); u <= std::min(x + 1, image.w - 1); ++u)
                        if (const Pixel& p = image.at(u, v); p != Pixel{})
                            r += p.r, g += p.g, b += p.b, ++n;
                if (n)
                    found.push_back({size_t(y) * image.w + x, {uint8_t(r / n), uint8_t(g / n), uint8_t(b / n), 0}});
            }
        for (auto& [place, colour] : found)
            image.pixels[place] = colour;
    }
}

// --- places on a page ----------------------------------------------------------------------------------

// Lays rectangles on a page of that width, high ones first, each where it lies highest. Answers the height.
int arrange(std::span<Rect*> rects, int width) {
    std::vector<Rect*> order(rects.begin(), rects.end());
    std::stable_sort(order.begin(), order.end(), [](Rect* a, Rect* b) { return a->h > b->h; });
    std::vector<int> sky(size_t(width), 0);
    int height = 0;
    for (Rect* r : order) {
        int best = INT_MAX;
        for (int x = 0; x + r->w <= width; ++x) {
            int y = *std::max_element(sky.begin() + x, sky.begin() + x + r->w);
            if (y < best)
                best = y, r->x = x;
        }
        r->y = best;
        std::fill_n(sky.begin() + r->x, r->w, best + r->h);
        height = std::max(height, best + r->h);
    }
    return height;
}

// --- pictures, figures ---------------------------------------------------------------------------------

Json facts(const Json& painted, std::initializer_list<const char*> names) {
    Json out;
    for (const char* name : names)
        if (painted.contains(name))
            out[name] = painted[name];
    return out;
}

Rect everything(const Image& image) { return {0, 0, image.w, image.h}; }

// The part of a picture that is worth keeping, and what the index says of it.
std::pair<Image, Json> picture(const Image& image, const Json& painted) {
    Json entry = facts(painted, {"scale", "box", "slice", "edge", "glyphs"});
    Rect r = everything(image);
    if (!entry.contains("slice") && !entry.contains("glyphs")) {
        Rect tight = seen(image, r);
        if (tight.w * tight.h < r.w * r.h * 9 / 10) {
            double scale = painted["scale"];
            entry["trim"] = {tight.x / scale, tight.y / scale};
            r = tight;
        }
    }
    Image out = cut(image, r);
    bleed(out);
    return {out, entry};
}

// A figure's parts without their clear margins, equal ones once.
std::pair<Image, Json> figure(const Image& image, const Json& painted) {
    double scale = painted["scale"];
    Json slots = Json::array();
    std::vector<std::pair<Rect, Rect>> parts;       // from the painted sheet, onto the packed one
    std::vector<size_t> part_of;
    for (const Json& slot : painted["slots"]) {
        auto pixels = [&](int i) { return double(slot[size_t(i)]) * scale; };
        Rect cell{int(std::floor(pixels(1))), int(std::floor(pixels(2))), 0, 0};
        cell.w = std::min(int(std::ceil(pixels(1) + pixels(3))), image.w) - cell.x;
        cell.h = std::min(int(std::ceil(pixels(2) + pixels(4))), image.h) - cell.y;
        Rect r = seen(image, cell);
        auto same = [&](const std::pair<Rect, Rect>& other) {
            const Rect& o = other.first;
            if (o.w != r.w || o.h != r.h)
                return false;
            for (int y = 0; y < r.h; ++y)
                if (!std::equal(&image.at(r.x, r.y + y), &image.at(r.x, r.y + y) + r.w, &image.at(o.x, o.y + y)))
                    return false;
            return true;
        };
        auto found = std::find_if(parts.begin(), parts.end(), same);
        part_of.push_back(size_t(found - parts.begin()));
        if (found == parts.end())
            parts.push_back({r, {0, 0, r.w, r.h}});
        auto whole = [](double n) { return std::round(n * 100) / 100; };
        slots.push_back({slot[0], 0, 0, r.w, r.h, whole(pixels(1) + pixels(5) - r.x), whole(pixels(2) + pixels(6) - r.y)});
    }
    std::vector<Rect*> rects;
    int area = 0, width = 1, height = 0;
    for (auto& [from, onto] : parts)
        rects.push_back(&onto), area += onto.w * onto.h, width = std::max(width, onto.w);
    int best = INT_MAX, chosen = width;
    for (int root = int(std::sqrt(area)), w = std::max(width, root); w <= std::max(width, root * 3 / 2); w += std::max(4, root / 32))
        if (int h = arrange(rects, w); w * h < best && h <= page_size)
            best = w * h, chosen = w;
    height = arrange(rects, chosen);
    Image out(chosen, height);
    for (auto& [from, onto] : parts)
        paste(out, cut(image, from), onto.x, onto.y);
    bleed(out);
    for (size_t i = 0; i < slots.size(); ++i)
        slots[i][1] = parts[part_of[i]].second.x, slots[i][2] = parts[part_of[i]].second.y;
    Json entry = facts(painted, {"scale", "size", "rig"});
    entry["slots"] = slots;
    return {out, entry};
}

struct Job {
    std::string name, folder;
    const Json* painted;
    Json entry;             // what the index will say
    Image image;            // waits here for its page
};

// Small pictures side by side on as few pages as they need; their edges are drawn out into the gap.
void fill_pages(const std::string& group, std::vector<Job*> jobs, const fs::path& out) {
    std::stable_sort(jobs.begin(), jobs.end(), [](Job* a, Job* b) { return a->image.h > b->image.h; });
    for (int number = 1; !jobs.empty(); ++number) {
        std::vector<Rect> places;
        std::vector<Rect*> rects;
        size_t count = 0;
        int height = 0;
        auto lay = [&](size_t n) {
            places.assign(n, {}), rects.clear();
            for (size_t i = 0; i < n; ++i)
                places[i] = {0, 0, jobs[i]->image.w + 2 * gap, jobs[i]->image.h + 2 * gap}, rects.push_back(&places[i]);
            return arrange(rects, page_size);
        };
        size_t fits = 1, fails = jobs.size() + 1;
        while (fails - fits > 1)
            (lay((fits + fails) / 2) <= page_size ? fits : fails) = (fits + fails) / 2;
        count = fits, height = lay(count);
        Image page(page_size, height);
        std::string file = "pages/" + group + "-" + std::to_string(number) + ".qoi";
        for (size_t i = 0; i < count; ++i) {
            const Image& image = jobs[i]->image;
            const Rect& r = places[i];
            for (int y = 0; y < r.h; ++y)
                for (int x = 0; x < r.w; ++x)
                    page.at(r.x + x, r.y + y) = image.at(std::clamp(x - gap, 0, image.w - 1), std::clamp(y - gap, 0, image.h - 1));
            jobs[i]->entry["file"] = file;
            jobs[i]->entry["rect"] = Rect{r.x + gap, r.y + gap, image.w, image.h}.json();
        }
        save(out / file, page);
        jobs.erase(jobs.begin(), jobs.begin() + std::ptrdiff_t(count));
    }
}

void in_parallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back([&] {
            for (size_t at; (at = next++) < count;)
                work(at);
        });
}

// --- rigs ----------------------------------------------------------------------------------------------

Json read_json(const fs::path& file) {
    std::ifstream in(file);
    try {
        return Json::parse(in);
    } catch (const Json::exception& fault) {
        throw std::runtime_error(file.string() + ": " + fault.what());
    }
}

// A rig may start from another one and say only what differs.
Json whole_rig(const std::map<std::string, fs::path>& files, const std::string& name) {
    if (!files.contains(name))
        throw std::runtime_error("there is no rig " + name);
    Json own = read_json(files.at(name));
    if (!own.contains("like"))
        return own;
    Json rig = whole_rig(files, own["like"]);
    for (auto& [key, value] : own.items())
        if (value.is_object())
            for (auto& [inner, what] : value.items())
                rig[key][inner] = what;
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
            if (number.contains(name) || (!parent.empty() && !number.contains(parent)))
                continue;
            number[name] = int(bones.size());
            Json one = {{"name", name}, {"parent", parent.empty() ? -1 : number[parent]}};
            for (auto [what, rest] : {std::pair{"x", 0}, {"y", 0}, {"r", 0}, {"sx", 1}, {"sy", 1}, {"a", 1}})
                one[what] = bone.value(what, Json(rest));
            bones.push_back(one);
        }
        if (number.size() == before)
            throw std::runtime_error("a bone has no parent, or is its own");
    }
    for (auto& [name, move] : rig["movements"].items()) {
        Json events = Json::array(), tracks = Json::array();
        for (Json event : move.value("events", Json::array())) {
            event["bone"] = number.at(event["bone"]);
            events.push_back(event);
        }
        for (auto& [channel, values] : move["keys"].items()) {
            size_t dot = channel.find('.');
            Json keys = Json::array();
            for (size_t i = 0; i < values.size(); ++i)
                if (!values[i].is_null())
                    keys.push_back({move["time"].at(i), values[i], move["ease"].is_array() ? move["ease"].at(i) : move["ease"]});
            tracks.push_back({{"bone", number.at(channel.substr(0, dot))}, {"what", channel.substr(dot + 1)}, {"keys", keys}});
        }
        movements.push_back({{"name", name}, {"length", move["time"].back()}, {"loop", move.value("loop", false)},
                             {"events", events}, {"tracks", tracks}});
    }
    Json out = {{"bones", bones}, {"movements", movements}};
    for (const char* word : {"at", "behind"})
        if (rig.contains(word))
            out[word] = rig[word];
    return out;
}

void pack_rigs(const fs::path& workshop, const std::set<std::string>& wanted, const fs::path& out) {
    std::map<std::string, fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(workshop))
        if (entry.path().extension() == ".json" && entry.path().parent_path().filename() == "rigs")
            files[entry.path().stem()] = entry.path();
    for (const std::string& name : wanted)
        try {
            save(out / "rigs" / (name + ".json"), packed_rig(whole_rig(files, name)).dump());
        } catch (const std::exception& fault) {
            throw std::runtime_error("rig " + name + ": " + fault.what());
        }
}

// --- names ---------------------------------------------------------------------------------------------

// content/paths: "path TAB name", or "skeleton movement TAB figure movement [once]".
void pack_names(const fs::path& folder, Json& index) {
    std::set<fs::path> files;
    if (fs::exists(folder))
        for (auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ".tsv")
                files.insert(entry.path());
    Json &paths = index["paths"] = Json::object(), &skeletons = index["skeletons"] = Json::object();
    for (const fs::path& file : files) {
        std::ifstream in(file);
        for (std::string line; std::getline(in, line);) {
            size_t tab = line.find('\t');
            if (tab == line.npos)
                continue;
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
            if (!once.empty())
                one.push_back(once);
            skeletons[name.substr(0, space)].push_back(one);
        }
    }
}

void pack_sounds(const fs::path& out, Json& index) {
    Json& sounds = index["sounds"] = Json::object();
    std::set<std::string> names;
    for (const char* folder : {"music", "sound"})
        if (fs::exists(out / folder))
            for (auto& entry : fs::directory_iterator(out / folder))
                if (entry.path().extension() == ".ogg")
                    names.insert(std::string(folder) + "/" + entry.path().stem().string());
    for (const std::string& name : names)
        sounds[name] = name + ".ogg";
}

// -------------------------------------------------------------------------------------------------------

void pack(const fs::path& painted, const fs::path& project, const fs::path& out) {
    Json list = read_json(painted / "index.json")["pictures"];
    fs::path memory_file = painted / "packed.json";
    Json memory = fs::exists(memory_file) ? read_json(memory_file) : Json::object();
    if (memory.value("form", 0) != form)
        memory = Json::object();
    Json before = memory.value("entries", Json::object());      // name: what it was painted from, its entry

    std::vector<Job> jobs;
    std::map<std::string, std::vector<Job*>> groups;
    for (auto& [name, facts] : list.items())
        jobs.push_back({name, name.substr(0, name.find('/')), &facts, {}, {}});
    auto shares = [](const Job& job) {
        const Json& p = *job.painted;
        return shared.contains(job.folder) && !p.contains("slots")
               && double(p["box"][2]) * double(p["box"][3]) * double(p["scale"]) * double(p["scale"]) < small;
    };
    auto known = [&](const Job& job) {
        if (!before.contains(job.name) || before[job.name][0] != (*job.painted)["png"])
            return false;
        std::string file = before[job.name][1]["file"];
        return file.starts_with("pages/") == shares(job) && fs::exists(out / file);
    };
    for (Job& job : jobs)
        if (shares(job))
            groups[shared.at(job.folder)].push_back(&job);
    std::set<const Job*> waiting;       // for their page, which is laid out anew when one of its pictures has changed
    for (auto& [group, members] : groups) {
        size_t had = 0;
        for (auto& [name, entry] : before.items())
            had += entry[1]["file"].get<std::string>().starts_with("pages/" + group + "-");
        if (had != members.size() || !std::all_of(members.begin(), members.end(), [&](Job* job) { return known(*job); }))
            waiting.insert(members.begin(), members.end());
    }

    std::atomic<int> faults = 0;
    in_parallel(jobs.size(), [&](size_t i) {
        Job& job = jobs[i];
        try {
            if (!waiting.contains(&job) && known(job)) {
                job.entry = before[job.name][1];
                return;
            }
            Image image = load(painted / (*job.painted)["png"].get<std::string>());
            std::tie(job.image, job.entry) = job.painted->contains("slots") ? figure(image, *job.painted) : picture(image, *job.painted);
            if (job.image.w > widest || job.image.h > widest)
                throw std::runtime_error(job.name + " is larger than a texture; paint it with fewer pixels a unit");
            if (waiting.contains(&job))
                return;
            job.entry["file"] = job.name + ".qoi";
            if (!job.entry.contains("slots"))
                job.entry["rect"] = everything(job.image).json();
            save(out / (job.name + ".qoi"), job.image);
            job.image = {};
        } catch (const std::exception& fault) {
            std::cerr << fault.what() + std::string("\n");
            ++faults;
        }
    });
    if (faults)
        throw std::runtime_error("not everything could be packed");
    for (auto& [group, members] : groups)
        if (waiting.contains(members.front()))
            fill_pages(group, members, out);

    Json index = {{"pictures", Json::object()}, {"figures", Json::object()}}, entries = Json::object();
    std::set<std::string> rigs, files;
    for (Job& job : jobs) {
        index[job.entry.contains("slots") ? "figures" : "pictures"][job.name] = job.entry;
        entries[job.name] = {(*job.painted)["png"], job.entry};
        files.insert(job.entry["file"]);
        if (job.entry.contains("rig"))
            rigs.insert(job.entry["rig"]);
    }
    for (auto& [name, entry] : before.items())      // what nobody names any longer
        if (std::string file = entry[1]["file"]; !files.contains(file))
            fs::remove(out / file);
    pack_rigs(project / "workshop", rigs, out);
    pack_names(project / "content/paths", index);
    pack_sounds(out, index);
    save(out / "index.json", index.dump());
    save(memory_file, Json{{"form", form}, {"entries", entries}}.dump());
}

}   // namespace

int main(int count, char** words) {
    if (count != 4)
        return std::cerr << "usage: pack PAINTED PROJECT OUT\n", 2;
    try {
        pack(words[1], words[2], words[3]);
    } catch (const std::exception& fault) {
        return std::cerr << fault.what() << "\n", 1;
    }
}
