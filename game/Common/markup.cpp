// Malformed tags are shown as text. Texts that are too long are cut off.
#include "game/Common/markup.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/log.h"
#include "engine/sprite.h"
#include "engine/utf8.h"
#include "game/Base/words.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace {

constexpr std::size_t longestMarkup = 8000; ///< in characters; longer markup is cut off
constexpr std::size_t longestWords = 300;   ///< in characters; longer texts of players are cut off

/// Reads three numbers from 0 to 255, separated by commas.
std::optional<Colour> readColour(std::string_view text) {
    int parts[3];
    for (int i = 0; i < 3; ++i) {
        std::size_t end = i < 2 ? text.find(',') : text.size();
        if (end == text.npos) return {};
        auto part = toNumber(text.substr(0, end), -1);
        if (part < 0 || part > 255) return {};
        parts[i] = int(part);
        text.remove_prefix(std::min(text.size(), end + 1));
    }
    return Colour{std::uint8_t(parts[0]), std::uint8_t(parts[1]), std::uint8_t(parts[2])};
}

/// Collects the pieces of a text. Tags change the style of the pieces that follow.
struct Reader {
    std::vector<MarkupPiece> pieces;
    TextStyle style;

    void text(std::string_view run) {
        if (run.empty()) return;
        if (!pieces.empty() && pieces.back().kind == MarkupPiece::Text && pieces.back().style == style)
            pieces.back().text += run;
        else
            pieces.push_back({MarkupPiece::Text, std::string(run), 0, style});
    }

    /// Returns false if the value is invalid for this key.
    bool tag(std::string_view key, std::string_view value) {
        auto number = toNumber(value, -1);
        if (key == "color") {
            auto colour = readColour(value);
            if (colour) style.colour = *colour;
            return colour.has_value();
        }
        if (key == "size") {
            if (number > 0) style.size = float(std::clamp<std::int64_t>(number, 8, 72));
            return number > 0;
        }
        if (key == "n") {
            if (number > 0)
                pieces.push_back({MarkupPiece::Break, "", int(std::min<std::int64_t>(number, 20)), style});
            return number >= 0;
        }
        if (key == "linespace") {
            if (number > 0) text(std::string(2 * std::min<std::int64_t>(number, 40), ' '));
            return number >= 0;
        }
        if (key == "font" && (value == "font1" || value == "font2"))
            style.font = value == "font1" ? "title" : "text";
        else if (key == "img")
            pieces.push_back({MarkupPiece::Picture, std::string(value), 0, style});
        else if (key == "ani")
            pieces.push_back({MarkupPiece::Face, std::string(value), 0, style});
        else
            engine::log("markup: unknown tag {} with the value {}", key, value);
        return true;
    }
};

void append(RichText& text, const std::vector<MarkupPiece>& pieces, float faces) {
    for (const MarkupPiece& piece : pieces) {
        switch (piece.kind) {
            case MarkupPiece::Text: text.append(piece.text, piece.style); break;
            case MarkupPiece::Break: text.breakLine(piece.count); break;
            case MarkupPiece::Picture: {
                auto picture = std::make_unique<Sprite>(piece.text);
                // Most icons are taller than a line of text. They are shrunk to at most twice the font size.
                float most = 2 * piece.style.size;
                if (picture->size.height > most) picture->scale = Vec{1, 1} * (most / picture->size.height);
                text.append(std::move(picture));
                break;
            }
            case MarkupPiece::Face: {
                auto place = std::make_unique<Node>(); // this node keeps its size while the face in it moves
                place->size = Size{44, 54} * faces;
                auto& face = place->add<Figure>("biaoqing");
                face.position = Vec{22, 23} * faces; // leaves room for the topknot
                face.scale = {faces, faces};
                face.play(piece.text);
                text.attach(std::move(place));
            }
        }
    }
}

} // namespace

std::vector<MarkupPiece> readMarkup(std::string_view rest, TextStyle style) {
    Reader reader{{}, std::move(style)};
    rest = firstCharacters(rest, longestMarkup);
    while (!rest.empty()) {
        std::size_t bar = rest.find('|');
        reader.text(rest.substr(0, bar));
        if (bar == rest.npos) break;
        rest.remove_prefix(bar);
        if (rest.starts_with("||")) {
            reader.text("|");
            rest.remove_prefix(2);
            continue;
        }
        std::size_t middle = rest.find('|', 1),
                    end = middle == rest.npos ? middle : rest.find('|', middle + 1);
        if (end != rest.npos &&
            reader.tag(rest.substr(1, middle - 1), rest.substr(middle + 1, end - middle - 1))) {
            rest.remove_prefix(end + 1);
        } else {
            reader.text("|");
            rest.remove_prefix(1);
        }
    }
    return std::move(reader.pieces);
}

std::vector<MarkupPiece> readWords(std::string_view words, const TextStyle& style) {
    Reader reader{{}, style};
    auto signs = characters(words.substr(0, longestWords * 4));
    signs.resize(std::min(signs.size(), longestWords));
    auto digit = [&](std::size_t place) {
        return place < signs.size() && signs[place][0] >= '0' && signs[place][0] <= '9';
    };
    for (std::size_t i = 0; i < signs.size(); ++i) {
        if (signs[i] == "*" && digit(i + 1) && digit(i + 2)) {
            int face = (signs[i + 1][0] - '0') * 10 + signs[i + 2][0] - '0';
            if (face < 18) {
                reader.pieces.push_back({MarkupPiece::Face, fmt::format("biaoqing{:03}", face), 0, style});
                i += 2;
                continue;
            }
        }
        auto code = codepoint(signs[i]);
        reader.text(code < ' ' || code == 0x7f ? " " : signs[i]);
    }
    return std::move(reader.pieces);
}

std::unique_ptr<RichText> CreateRichTextLabel(std::string_view markup, float width, TextStyle style,
                                              float faces) {
    auto text = std::make_unique<RichText>(width);
    append(*text, readMarkup(markup, std::move(style)), faces);
    return text;
}

void appendWords(RichText& text, std::string_view words, const TextStyle& style, float faces) {
    append(text, readWords(words, style), faces);
}

std::string plain(std::string_view text) {
    std::string plain;
    for (char one : text) plain += one == '|' ? "||" : std::string(1, one);
    return plain;
}
