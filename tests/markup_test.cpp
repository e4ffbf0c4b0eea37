// Markup in rich texts, from tables and from players.
#include <fmt/format.h>

#include "game/Common/markup.h"
#include "tests/stage.h"

using namespace engine;

/// Writes all pieces into one string: each text with its font size before it, and line breaks, faces and
/// pictures in brackets.
static std::string describe(const std::vector<MarkupPiece>& pieces) {
    std::string text;
    for (const MarkupPiece& piece : pieces) {
        if (piece.kind == MarkupPiece::Text) text += fmt::format("<{:.0f}>{}", piece.style.size, piece.text);
        if (piece.kind == MarkupPiece::Break) text += fmt::format("[n{}]", piece.count);
        if (piece.kind == MarkupPiece::Face || piece.kind == MarkupPiece::Picture)
            text += "[" + piece.text + "]";
    }
    return text;
}

TEST(Markup, TagsApplyToTheTextAfterThem) {
    for (auto [markup, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"甲|size|24|乙|n|2|丙", "<20>甲<24>乙[n2]<24>丙"},
             {"|color|1,2,3||size|22|甲", "<22>甲"},
             {"甲||乙", "<20>甲|乙"},
             {"甲|linespace|2|乙|img|icon/银币||ani|biaoqing005|", "<20>甲    乙[icon/银币][biaoqing005]"},
             // Invalid tags are shown as text, and sizes and breaks are limited.
             {"甲|size|", "<20>甲|size|"},
             {"5|3", "<20>5|3"},
             {"|color|300,1,1|甲", "<20>|color|300,1,1|甲"},
             {"|n|99999999|甲|size|9999|乙", "[n20]<20>甲<72>乙"},
         })
        EXPECT_EQ(describe(readMarkup(markup)), expected) << markup;
    EXPECT_EQ(readMarkup("|color|233,180,114|甲")[0].style.colour, (Colour{233, 180, 114}));
    EXPECT_EQ(describe(readMarkup("|size|22|" + plain("|n|99|") + "|size|24|乙")), "<22>|n|99|<24>乙");
}

TEST(Markup, TagsWrittenByPlayersStayPlainText) {
    for (auto [words, expected] : std::initializer_list<std::pair<const char*, const char*>>{
             {"|n|9999999|你好|size|70|", "<20>|n|9999999|你好|size|70|"},
             {"*05哈*17*00", "[biaoqing005]<20>哈[biaoqing017][biaoqing000]"},
             {"*18*-1*5 *1a*", "<20>*18*-1*5 *1a*"},
             {"一\n二\t三", "<20>一 二 三"},
         })
        EXPECT_EQ(describe(readWords(words)), expected) << words;
    EXPECT_LE(readWords(std::string(100000, 'a'))[0].text.size(), 300u);
}

TEST(Markup, TextsAndPicturesWrapAtTheWidth) {
    TestStage stage;
    auto& scene = stage.show();
    auto text = CreateRichTextLabel(
        "|size|24||color|255,204,0|桃园结义|n|1||size|20||color|255,255,255|"
        "不求同年同月同日生，但求同年同月同日死。|img|icon/银币|",
        300);
    appendWords(*text, "*01 拜见主公 *05", {});
    text->position = {400, 500};
    EXPECT_GE(text->lines(), 4);
    EXPECT_LE(text->size.width, 300);
    scene.add(std::move(text));
    stage.pass(.5);
    stage.look("markup");
}
