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
    const bool isFilled = std::exchange(_isEmpty, isEmpty) && !isEmpty;
    if (isFilled) End();
    if (!isFilled && _cards.empty()) return;

    if (_time < WholeSlide) TakeCards();
    if (_cards.empty()) return;
    _time += float(Owner().Loop().Delta());
    for (Card& card : _cards) Show(card, (_time - card.Begins) / SlideSeconds);
    if (_time >= WholeSlide && _time >= _cards.back().Begins + SlideSeconds) End();
}

// Long lists are filled over several frames, and those that use their rows again keep them in any order.
void SlideIn::TakeCards()
{
    std::vector<Rectangle*> added;
    for (SceneObject* child : Owner().Children())
    {
        auto* place = child->IsActiveSelf() ? child->Find<Rectangle>() : nullptr;
        auto isPlace = [place](const Card& card) { return card.Of.Get() == place; };
        if (place && std::ranges::none_of(_cards, isPlace)) added.push_back(place);
    }
    std::ranges::stable_sort(added, std::greater(), [](const Rectangle* card) { return card->AnchoredPosition().Y; });
    for (Rectangle* card : added)
    {
        const float turn = SlideStagger * float(std::min(_cards.size(), MostStaggered)), x = card->AnchoredPosition().X;
        _cards.push_back({*card, std::max(turn, _time), x, x});
    }
}

void SlideIn::Show(Card& card, float share)
{
    if (!card.Of) return;
    const Vector2 place = card.Of->AnchoredPosition();
    if (place.X != card.Shown) card.Rest = place.X;  // its layout has moved it meanwhile

    // From beyond the edge of the view, which may be wider than its list.
    const auto& list = Owner().Get<Rectangle>();
    const float way = (list.Parent()->Size().X + list.Size().X) / 2, left = 1 - std::clamp(share, 0.0f, 1.0f);
    card.Of->SetAnchoredPosition({card.Rest + way * left * left * left, place.Y});
    card.Shown = card.Of->AnchoredPosition().X;
}

void SlideIn::End()
{
    for (Card& card : std::exchange(_cards, {})) Show(card, 1);
    _time = 0;
}
