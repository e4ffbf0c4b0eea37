// The chat: the strip over the city, a channel with messages, the emojis, and a player's card.
#include "tools/picture/shots.h"

namespace chat {

static void overhear(PlayedGame& game) {
    game.enter();
    game.pass(280);
}

static void speak(PlayedGame& game) {
    overhear(game);
    game.tap("Image_ChatBtn");
    game.type("Box_Text", "天下大势，分久必合，合久必分，诸位以为如何*07");
    game.tap("Button_Expression");
    game.tap("Face_4");
    game.tap("Button_Sender");
}

static const Shots shots{
    {"chat-strip", [](PlayedGame& game) { overhear(game), game.tap("Image_ShowChat"); }},
    {"chat", [](PlayedGame& game) { speak(game), game.tap(engine::Vec{900, 500}); }},
    {"chat-faces", [](PlayedGame& game) { speak(game), game.hold("Face_10"); }},
    {"chat-card", [](PlayedGame& game) { playTo("chat", game), game.tap("ListView_1/1/Image_HeroInfo"); }},
    {"chat-private",
     [](PlayedGame& game) {
         playTo("chat-card", game);
         game.tap("Image_PrivateChat");
         game.type("Box_PrivateText", "可愿与我结盟？");
         game.pass(10);
     }},
};

} // namespace chat
