// Loads pictures into textures, and unloads them when they are no longer in use.
#include "engine/picture.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/callback.h"
#include "engine/content.h"
#include "engine/image.h"
#include "engine/log.h"
#include "engine/looks.h"
#include "engine/utf8.h"

namespace engine {

void Sheet::read() {
    std::lock_guard hold(mutex);
    if (done) return;
    pixels = source();
    done = true;
}

bool Sheet::isRead() {
    std::unique_lock hold(mutex, std::try_to_lock);
    return hold && done;
}

const TextureRegion* Sheet::region(Renderer& renderer) {
    if (kept) return kept.get();
    read();
    if (pixels) kept = renderer.upload(*pixels);
    if (!page) pixels.reset();
    return kept.get();
}

static Pixels cut(const Pixels& all, Rect part) {
    if (part.empty()) return all;
    Pixels own(int(part.width), int(part.height));
    for (int y = 0; y < own.height; ++y)
        for (int x = 0; x < own.width; ++x)
            own.at(x, y) =
                all.at(std::min(x + int(part.x), all.width - 1), std::min(y + int(part.y), all.height - 1));
    return own;
}

std::optional<Pixels> Sheet::copy(Rect part) {
    if (page) {
        read();
        return pixels ? std::optional(cut(*pixels, part)) : std::nullopt;
    }
    auto all = source();
    return all && !part.empty() ? cut(*all, part) : std::move(all);
}

bool Picture::Image::settle(Renderer& renderer) {
    const TextureRegion* region = sheet->region(renderer);
    if (!region) return false;
    texture = region->texture.get();
    corner = Vec{float(region->x), float(region->y)} + part.lowerLeft();
    return true;
}

Size Picture::size() const { return image ? image->size : Size{}; }
Vec Picture::pivot() const { return image ? image->pivot : Vec{}; }
Insets Picture::slice() const { return image ? image->slice : Insets{}; }

namespace {

/// A new picture with a changed copy of another picture's pixels.
std::shared_ptr<Picture::Image> changedCopy(const Picture::Image& from, std::function<void(Pixels&)> change) {
    auto made = std::make_shared<Picture::Image>(from);
    made->made.clear();
    made->texture = nullptr;
    made->part = {0, 0, from.part.width, from.part.height};
    made->sheet =
        std::make_shared<Sheet>([sheet = from.sheet, part = from.part, change]() -> std::optional<Pixels> {
            auto own = sheet->copy(part);
            if (own) change(*own);
            return own;
        });
    return made;
}

} // namespace

Picture Picture::in(Look look) const {
    if (!image || look == Look::Normal) return *this;
    auto& known = image->made[{int(look), nullptr}];
    if (auto made = known.lock()) return Picture(made);
    auto made = changedCopy(*image, [look](Pixels& pixels) { recolour(pixels, look); });
    known = made;
    return Picture(made);
}

Picture Picture::masked(const Picture& mask, float part) const {
    if (!image) return *this;
    auto& known = image->made[{-1 - int(part * 1000), mask.image.get()}];
    if (auto made = known.lock()) return Picture(made);
    auto made = changedCopy(*image, [from = *image, mask = mask.image, part](Pixels& pixels) {
        std::optional<Pixels> shape;
        if (mask) shape = mask->sheet->copy(mask->part);
        Vec whole{from.size.width * from.scale, from.size.height * from.scale};
        for (int y = 0; y < pixels.height; ++y)
            for (int x = 0; x < pixels.width; ++x) {
                // Coordinates on the mask, from -1 to 1.
                Vec at{(2 * (from.trim.x * from.scale + float(x) + .5f) / whole.x - 1) / part,
                       (2 * (from.trim.y * from.scale + float(y) + .5f) / whole.y - 1) / part};
                float cover;
                if (shape) {
                    Vec inside{(at.x + 1) / 2 * mask->size.width - mask->trim.x,
                               (at.y + 1) / 2 * mask->size.height - mask->trim.y};
                    inside = inside * mask->scale;
                    bool hit = inside.x >= 0 && inside.y >= 0 && inside.x < float(shape->width) &&
                               inside.y < float(shape->height);
                    cover = hit ? float(shape->at(int(inside.x), int(inside.y)).alpha) / 255 : 0;
                } else {
                    cover = std::clamp((1 - at.length()) * whole.x * part / 2 + .5f, 0.f, 1.f);
                }
                fade(pixels.at(x, y), cover);
            }
    });
    known = made;
    return Picture(made);
}

namespace {
/// Pictures::frame() unloads idle pictures only if all textures together take up more than this, in bytes.
constexpr std::size_t minPurgeLimit = 128 << 20;
}

struct Pictures::Inside {
    const Content& content;
    Renderer& renderer;
    std::size_t purgeLimit = minPurgeLimit; ///< bytes of textures above which idle pictures are unloaded
    std::unordered_map<std::string, std::shared_ptr<Picture::Image>> known;
    std::unordered_map<std::string, std::weak_ptr<Sheet>> sheets;
    Subscription renewing = content.changed.listen([this] {
        known.clear();
        sheets.clear();
    });

    struct Awaited {
        std::vector<Picture> pictures;
        std::function<void()> report;
    };
    std::deque<Awaited> awaited;

    // Background threads that read picture files. Without a display, files are read only when they are drawn.
    // The threads never let go of a sheet, but hand it back: the last pointer to it frees its texture, which
    // only the main loop may do.
    std::mutex mutex;
    std::condition_variable_any more;
    std::deque<std::shared_ptr<Sheet>> queue;
    std::vector<std::shared_ptr<Sheet>> handedBack;
    std::vector<std::jthread> readers; ///< declared last: the threads must end before the members they use

    void readInBackground(const std::shared_ptr<Sheet>& sheet) {
        if (renderer.hidden() || std::exchange(sheet->queued, true)) return;
        if (readers.empty())
            for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u); ++i)
                readers.emplace_back([this](std::stop_token stop) {
                    std::unique_lock hold(mutex);
                    while (more.wait(hold, stop, [&] { return !queue.empty(); }) && !stop.stop_requested()) {
                        auto sheet = std::move(queue.front());
                        queue.pop_front();
                        hold.unlock();
                        sheet->read();
                        hold.lock();
                        handedBack.push_back(std::move(sheet));
                    }
                });
        std::lock_guard hold(mutex);
        queue.push_back(sheet);
        more.notify_one();
    }

    std::shared_ptr<Sheet> sheet(const std::string& file) {
        auto& known = sheets[file];
        if (auto sheet = known.lock()) return sheet;
        auto source = [path = content.file(file), file] {
            auto pixels = readPicture(path);
            if (!pixels) log("picture: {} is missing or broken", file);
            return pixels;
        };
        auto sheet = std::make_shared<Sheet>(source, file.starts_with("pages/"));
        known = sheet;
        readInBackground(sheet);
        return sheet;
    }
};

Pictures::Pictures(const Content& content, Renderer& renderer) : inside(new Inside{content, renderer}) {}
Pictures::~Pictures() = default;

bool Pictures::has(std::string_view name) const { return !inside->content.find("pictures", name).isNull(); }

Picture Pictures::find(std::string_view name) {
    if (name.empty()) return {};
    auto& known = inside->known[std::string(name)];
    if (known) return Picture(known);
    auto image = std::make_shared<Picture::Image>();
    const Json& facts = inside->content.find("pictures", name);
    auto number = [](const Json& from, std::size_t place) { return float(from[place].number().value_or(0)); };
    if (facts.isNull()) {
        log("picture: there is no {}", name);
        image->size = {64, 64};
        image->part = {0, 0, 64, 64};
        image->sheet = std::make_shared<Sheet>([] {
            Pixels pale(64, 64);
            for (auto& colour : pale.colours) colour = {90, 84, 76, 120};
            return std::optional(pale);
        });
        return Picture(known = image);
    }
    const Json &part = facts["rect"], &box = facts["box"], &slice = facts["slice"], &trim = facts["trim"];
    image->scale = std::max(.01f, float(facts["scale"].number().value_or(1)));
    image->part = {number(part, 0), number(part, 1), number(part, 2), number(part, 3)};
    image->size = {number(box, 2), number(box, 3)};
    image->pivot = {-number(box, 0), number(box, 1) + number(box, 3)};
    image->trim = {number(trim, 0), number(trim, 1)};
    image->slice = {number(slice, 0), number(slice, 1), number(slice, 2), number(slice, 3)};
    image->edge = float(facts["edge"].number().value_or(0));
    for (auto& [sign, place] : facts["glyphs"].fields())
        image->signs[codepoint(sign)] = {number(place, 0), number(place, 1)};
    image->sheet = inside->sheet(facts["file"].string());
    return Picture(known = image);
}

Picture Pictures::sheet(std::string_view file, float scale) {
    auto image = std::make_shared<Picture::Image>();
    image->sheet = inside->sheet(std::string(file));
    image->scale = scale;
    return Picture(image);
}

void Pictures::load(std::vector<std::string> names, std::function<void(const std::string&)> report) {
    for (auto& name : names) {
        std::vector<Picture> pictures;
        if (has(name)) pictures.push_back(find(name));
        load(std::move(pictures), [name, report] { callBack(report, name); });
    }
}

void Pictures::load(std::vector<Picture> pictures, std::function<void()> report) {
    // find() has already queued the files of pictures, but recoloured copies are queued only here.
    for (auto& picture : pictures) inside->readInBackground(picture.inner()->sheet);
    inside->awaited.push_back({std::move(pictures), std::move(report)});
}

void Pictures::frame() {
    {
        std::lock_guard hold(inside->mutex);
        inside->handedBack.clear();
    }
    // In a long session, more pictures are loaded than fit into memory, so idle ones are unloaded when
    // textures take up too much.
    if (memory() > inside->purgeLimit) {
        purge();
        inside->purgeLimit = std::max(minPurgeLimit, memory() + memory() / 4);
    }
    if (inside->awaited.empty()) return;
    // If a callback requests more pictures, these wait for the next frame. If this frame takes too long, the
    // remaining pictures wait too.
    auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(8);
    for (std::size_t left = inside->awaited.size(); left > 0; --left) {
        auto& pictures = inside->awaited.front().pictures;
        if (!inside->renderer.hidden())
            for (auto& picture : pictures) {
                if (!picture.inner()->sheet->isRead()) return;
                picture.inner()->sheet->region(inside->renderer);
            }
        auto done = std::move(inside->awaited.front());
        inside->awaited.pop_front();
        callBack(done.report);
        if (!inside->renderer.hidden() && std::chrono::steady_clock::now() > deadline) return;
    }
}

void Pictures::purge() {
    purging.publish();
    std::erase_if(inside->known, [](auto& one) { return !one.second || one.second.use_count() == 1; });
    std::erase_if(inside->sheets, [](auto& one) { return one.second.expired(); });
    inside->renderer.trim();
#ifdef __GLIBC__
    malloc_trim(0); // otherwise the process keeps the fragmented memory of large pictures
#endif
}

std::size_t Pictures::memory() const { return inside->renderer.memory(); }

} // namespace engine
