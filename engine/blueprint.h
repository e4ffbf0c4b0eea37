// What a layout file says, read once and ready to be built as often as it is needed. Only layout.cpp uses
// this; the form of the files is told in content/layouts/README.md.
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
        Hidden, Shown, Touch, Priority, Clip, Text, Size, Wrap, Font, Colour, Outline, Plain, Line, Picture,
        Fixed, Pressed, Disabled, Off, Chosen, On, Percent, From, Bar, Thumb, Gap, Sideways, Inner, Still,
        Stiff, Locked, Placeholder, Limit, Password, Capitals, Figure, Play, Pace, Fill, Beyond, Ease
    };
    // clang-format on
    /// So many units, counted from nothing or from a part of the parent: its left or lower edge, middle,
    /// other edge.
    struct Length {
        float units = 0;
        float part = -1; ///< 0 to 1; below 0: from nothing
    };
    struct Setting {
        Word word;
        Vec pair; ///< a number is its x
        Length length;
        Colour colour;
        std::string text;
    };

    Kind kind = Kind::Node;
    std::string name;
    int tag = -1;
    bool placed = false;
    Length x, y;
    std::vector<Setting> settings; ///< each word once
    std::vector<Blueprint> children;

    const Setting* find(Word word) const {
        for (auto& one : settings)
            if (one.word == word) return &one;
        return nullptr;
    }
};

/// A movement with a name. In `steps` a node's name or tag stands for the node, its settings for what it
/// becomes.
struct Timeline {
    struct Step {
        Blueprint goal;
        double from, to; ///< seconds
    };
    std::vector<Step> steps;
    double length = 0;
    bool loops = false, starts = false;
};

struct LayoutFile {
    Blueprint root;
    std::map<std::string, Timeline, std::less<>> timelines;
};

/// All layouts that were read so far.
class LayoutFiles {
public:
    explicit LayoutFiles(const Content& content);
    ~LayoutFiles();

    /// By name or by a path of the game; nothing, and a line in the log, when there is no such file.
    std::shared_ptr<const LayoutFile> read(std::string_view name);

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
