// Screens and scenes as text files, one node a line, indented under its parent:
// content/layouts/<feature>/<name>.txt. The form is told in content/layouts/README.md.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/node.h"

namespace engine {

struct LayoutFile;

/// The root of a layout: its nodes are found by name, or by tag in scenes, and it may hold short named
/// timelines.
class Layout : public Node {
public:
    /// By name ("login") or by a path of the game ("Image/LoginLayer.json", "publish/Scene_denglu.json").
    /// Nothing, and one line in the log, when the file is missing: the screen does not open then. A file is
    /// read once; to load it for each row of a list costs no more than to clone it.
    static std::unique_ptr<Layout> load(std::string_view name);

    /// Plays a timeline of the file, from its beginning; false when there is none of that name.
    bool play(std::string_view timeline, std::function<void()> done = {});
    void stop(std::string_view timeline);
    using Node::stop;

    std::unique_ptr<Node> clone() const override;

private:
    static std::unique_ptr<Layout> build(std::shared_ptr<const LayoutFile> file);
    void begin();

    std::shared_ptr<const LayoutFile> file;
};

} // namespace engine
