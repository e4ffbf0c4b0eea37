// The parsed content of a layout file, read once and built as often as needed. Only layout.cpp uses
// blueprints; content/layouts/README.md describes the file format.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

namespace engine {

class Content;

struct Blueprint {
    // clang-format off
    enum class Kind {
        Node, Sprite, Button, CheckBox, LoadingBar, Slider, Backdrop, Label, RichText, TextField,
        ScrollView, ListView, PageView, Figure, Layout
    };
    enum class Word {
        Width, Height, Left, Right, Top, Bottom, Anchor, Stand, Scale, Turn, Opacity, Tint, Grey, Z, Tag,
        Hidden, Shown, Touch, Quick, Priority, Clip, Text, Size, Wrap, Font, Colour, Outline, Plain, Line,
        Picture, Fixed, Pressed, Disabled, Off, Chosen, On, Percent, From, Bar, Thumb, Gap, Sideways, Inner, Still,
        Stiff, Locked, Placeholder, Limit, Password, Capitals, Figure, Play, Pace, Fill, Beyond, Ease
    };
    // clang-format on
    /// A size or coordinate: `units`, plus a part of the parent's width or height.
    struct Length {
        float units = 0;
        float part = -1; ///< 0 to 1, measured from the parent's left or lower edge; below 0: not used
    };
    struct Setting {
        Word word;
        Vec pair; ///< if the word has a single number, it is stored in x
        Length length;
        Colour colour;
        std::string text;
    };

    Kind kind = Kind::Node;
    std::string name;
    int tag = -1;
    bool placed = false;
    Length x, y;
    std::vector<Setting> settings; ///< at most one setting per word
    std::vector<Blueprint> children;

    const Setting* find(Word word) const {
        for (auto& one : settings)
            if (one.word == word) return &one;
        return nullptr;
    }
};

/// A named animation of a layout's nodes.
struct Timeline {
    struct Step {
        Blueprint goal;  ///< the node's name or tag, and its settings at the end of the step
        double from, to; ///< in seconds from the start of the timeline
    };
    std::vector<Step> steps;
    double length = 0;
    bool loops = false, starts = false;
};

struct LayoutFile {
    Blueprint root;
    std::map<std::string, Timeline, std::less<>> timelines;
};

/// All layouts read so far.
class LayoutFiles {
public:
    explicit LayoutFiles(const Content& content);
    ~LayoutFiles();

    /// Finds a layout by name or path. Returns null and logs an error (once per file) if the file is missing.
    std::shared_ptr<const LayoutFile> read(std::string_view name);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
