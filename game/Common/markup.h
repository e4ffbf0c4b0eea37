// Rich text. Texts of tables and of the server are markup: runs, and tags of a key and a value between bars.
//
//     "|color|233,180,114||size|22|第一关|n|1|……"        elsewhere, two bars side by side stand for one
//
//     color 51,22,5    size 22    font font1 or font2    for what follows
//     n 2              line breaks                       linespace 3      a gap of six blanks
//     img PATH         a picture                         ani biaoqing005  a face that moves
//
// What players write is no markup: appendWords() shows it as it stands, and turns "*01" to "*17" into faces.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/richtext.h"

/// Lays markup out at a width, in this style until a tag changes it. Append more to it as you like.
std::unique_ptr<engine::RichText> CreateRichTextLabel(
    std::string_view markup, float width, engine::TextStyle style = {.size = 22}, float faces = 1);
/// Appends what a player has written: on one line as he sees it, whatever he has put into it.
void appendWords(engine::RichText& text, std::string_view words, const engine::TextStyle& style,
                 float faces = 1);
/// A name or other outside text for use inside markup, where it cannot act as markup.
std::string plain(std::string_view text);

/// What markup says, in order.
struct MarkupPiece {
    enum Kind { Text, Break, Picture, Face } kind = Text;
    std::string text; ///< of a picture its path, of a face its movement
    int count = 0;    ///< line breaks
    engine::TextStyle style;
};
std::vector<MarkupPiece> readMarkup(std::string_view markup, engine::TextStyle style = {});
/// Runs and faces of what a player has written.
std::vector<MarkupPiece> readWords(std::string_view words, const engine::TextStyle& style = {});
