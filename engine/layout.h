// Loads screens and scenes from text files, content/layouts/<feature>/<name>.txt. Each line is a node,
// indented below its parent; content/layouts/README.md describes the format.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/node.h"

namespace engine {

struct LayoutFile;

/// The root of a layout. Its nodes can be found by the name or the tag that the layout file gives them. A
/// layout may have timelines: short animations, which are played by name.
class Layout : public Node {
public:
    /// Loads a layout by name ("LoginLayer") or by a path with this name ("Image/LoginLayer.json"). Returns
    /// null and logs an error (once per file) if the file is missing: the screen then does not open. Files
    /// are read only once, so loading a layout for each row of a list is as cheap as cloning a row.
    static std::unique_ptr<Layout> load(std::string_view name);

    /// Plays a timeline from its start; false if the file has none with this name.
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
