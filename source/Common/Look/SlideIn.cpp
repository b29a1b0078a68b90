#include "Common/Look/SlideIn.h"

namespace
{
constexpr float SlideSeconds = 0.24f, SlideStagger = 0.03f;
constexpr size_t MostStaggered = 8;  // later items slide in together with the last staggered one
constexpr float WholeSlide = SlideSeconds + SlideStagger * MostStaggered;
}  // namespace

// Right after the layout, which would put the cards back. A list that has just been filled is thus never seen at rest
// before it slides.
void SlideIn::Created()
{
    Owner().Loop().Every(FrameLoop::Hook::Layout, Life(), [this] {
        if (IsActive()) Advance();
    });
}

void SlideIn::Advance()
{
    const bool isEmpty = std::ranges::none_of(Owner().Children(), &SceneObject::IsActiveSelf);
    if (std::exchange(_isEmpty, isEmpty) && !isEmpty) Begin();
    if (!_cards.empty()) Show(_time += float(Owner().Loop().Delta()));
}

void SlideIn::OnDisabled() { Show(WholeSlide); }

void SlideIn::Begin()
{
    Show(WholeSlide);
    _time = 0;
    for (SceneObject* child : Owner().Children())
        if (auto* card = child->Find<Rectangle>(); card && child->IsActiveSelf())
            _cards.push_back({*card, card->AnchoredPosition().X, card->AnchoredPosition().X});
}

void SlideIn::Show(float time)
{
    for (size_t i = 0; i < _cards.size(); ++i)
    {
        Card& card = _cards[i];
        if (!card.Of) continue;
        const Vector2 place = card.Of->AnchoredPosition();
        if (place.X != card.Shown) card.Rest = place.X;  // its layout has moved it meanwhile

        const float begins = SlideStagger * float(std::min(i, MostStaggered));
        const float left = time >= WholeSlide ? 0 : 1 - std::clamp((time - begins) / SlideSeconds, 0.0f, 1.0f);
        card.Of->SetAnchoredPosition({card.Rest + Owner().Get<Rectangle>().Size().X * left * left * left, place.Y});
        card.Shown = card.Of->AnchoredPosition().X;
    }
    if (time >= WholeSlide) _cards.clear();
}
