// Buttons, check boxes, bars and sliders.
#include "engine/widget.h"

namespace engine {

Button::Button(std::string_view normal, std::string_view, std::string_view) : Sprite(normal) {
    touchable = true;
}
void Button::setEnabled(bool enabled) { able = enabled; }
void Button::setPictures(std::string_view normal, std::string_view, std::string_view) { setPicture(normal); }
void Button::touched(const Touch& touch) { Sprite::touched(touch); }

CheckBox::CheckBox(std::string_view off, std::string_view) : Sprite(off) { touchable = true; }
void CheckBox::setSelected(bool selected) { on = selected; }
void CheckBox::setPictures(std::string_view off, std::string_view) { setPicture(off); }
void CheckBox::touched(const Touch& touch) { Sprite::touched(touch); }

LoadingBar::LoadingBar(std::string_view picture, float percent) : Sprite(picture), percent(percent) {}
void LoadingBar::fillTo(float, double, std::function<void()>) {}
void LoadingBar::draw(Canvas& canvas) { Sprite::draw(canvas); }

Slider::Slider(std::string_view trough, std::string_view, std::string_view) : Sprite(trough) {
    touchable = true;
}
void Slider::setPercent(float percent) { part = percent; }
void Slider::touched(const Touch& touch) { Sprite::touched(touch); }
void Slider::draw(Canvas& canvas) { Sprite::draw(canvas); }

} // namespace engine
