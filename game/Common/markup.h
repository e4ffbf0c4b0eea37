// Rich text. Tables and the server use markup: text, and tags that consist of a key and a value between bars.
//
//     "|color|233,180,114||size|22|第一关|n|1|……"        in the text itself, "||" shows one "|"
//
//     color 51,22,5    size 22    font font1 or font2    for the text that follows
//     n 2              two line breaks                   linespace 3      six spaces: twice the number
//     img PATH         a picture                         ani biaoqing005  an animated face
//
// What players write is not markup: appendWords() shows it literally, but turns "*00" to "*17" into faces.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/richtext.h"

/// Creates a text from markup, wrapped at `width` (0: not wrapped). `style` applies until a tag changes it;
/// `faces` is the scale of animated faces.
std::unique_ptr<engine::RichText> CreateRichTextLabel(
    std::string_view markup, float width, engine::TextStyle style = {.size = 22}, float faces = 1);
/// Appends a player's text. Line breaks and control characters become spaces.
void appendWords(engine::RichText& text, std::string_view words, const engine::TextStyle& style,
                 float faces = 1);
/// Escapes text that is not markup, such as a player's name, so that it can be put into markup.
std::string plain(std::string_view text);

/// A piece of parsed markup.
struct MarkupPiece {
    enum Kind { Text, Break, Picture, Face } kind = Text;
    std::string text; ///< the text, the path of a picture, or the movement of a face
    int count = 0;    ///< number of line breaks
    engine::TextStyle style;
};
std::vector<MarkupPiece> readMarkup(std::string_view markup, engine::TextStyle style = {});
/// Splits what a player wrote into plain text and emojis ("*00" to "*17").
std::vector<MarkupPiece> readWords(std::string_view words, const engine::TextStyle& style = {});
