#include "Common/Tutorial/TutorialView.h"
#include "Common/Controls/FadeAway.h"
#include "Common/Tutorial/MoveClearOf.h"

TutorialView& TutorialView::Factory::Create(const Template& from) const
{
    return from.Copy(_scope, _scope.Get<SceneTree>().Root()).Get<TutorialView>();
}

void TutorialView::Fields(FieldList& f)
{
    f.FIELDS(_tutorialCanvas, _bubble, BtnDispose, _showHighlight, _showHand, _showDelay, _skipable, _highlightedImages,
        _dynamicHighlightPos, _RCTargetOnHighlighted, _showsTab);
}

void TutorialView::SetButtons(std::span<const Ref<Button>> buttons)
{
    for (const Ref<Button>& button : buttons)
        if (Rectangle* place = button ? button->Owner().Find<Rectangle>() : nullptr)
            _highlightedImages.push_back(place);
}

// A player who is already doing something else does not need the lesson.
void TutorialView::Update()
{
    if (_skipable && !_tutorialCanvas->IsActiveSelf() && (_pointer->IsDown() || _pointer->Touches() > 0))
        _skipped = true;
}

Task<> TutorialView::ShowAfterDelay()
{
    co_await DelayIfAny(_showDelay, Life());
    if (_skipped) Dispose();
    else co_await Show();
}

Task<> TutorialView::Show()
{
    _tutorialCanvas->SetActive(true);
    co_await NextFrame(Life());
    if (!_showHighlight || _disposed) co_return;

    _tutorialHighlight = co_await _tutorialHighlightFactory->Create();
    co_await NextFrame(Life());
    if (_disposed) co_return;

    CutHoles();
    if (_skipable)
    {
        _tutorialHighlight->SetSkippable(true);
        _tutorialHighlight->OnDisposed.Subscribe(Life(), [this](const TutorialHighlight::Disposed&) { Dispose(); });
    }
}

// With the caption and the badge that stick out of a widget.
static Bounds Whole(const Rectangle& place)
{
    Bounds whole = place.Inside();
    const Transform& here = place.Owner().World();
    for (const Image* part : place.Owner().AllInChildren<Image>())
    {
        if (!part->IsActive()) continue;
        const Bounds inside = part->Owner().Get<Rectangle>().Inside();
        const Transform& from = part->Owner().World();
        whole = whole.With({here.Undo(from.Apply(Vector3(inside.Min))), here.Undo(from.Apply(Vector3(inside.Max)))});
    }
    return whole;
}

void TutorialView::CutHoles()
{
    std::erase_if(_highlightedImages, [](const Ref<Rectangle>& place) { return !place || !place->IsActive(); });
    if (_highlightedImages.empty()) return;

    Log::Info("Highlighted Count: {0}", _highlightedImages.size());
    for (const Ref<Rectangle>& place : _highlightedImages)
    {
        const TutorialHighlight::Handle hole = Unmask(*place);
        if (!_dynamicHighlightPos) hole.StopFollowing();
    }
    PointAtFirst().Forget();
}

TutorialHighlight::Handle TutorialView::Unmask(Rectangle& place)
{
    if (_showsTab) return _tutorialHighlight->UnmaskFramed(place, _RCTargetOnHighlighted);
    auto* image = place.Owner().Find<Image>();
    const Bounds whole = Whole(place);
    const bool sticksOut = (whole.Size() - place.Inside().Size()).Length() > 1;  // else it is a rounding error
    const bool isInItsPicture = image && image->Shown && !sticksOut;
    return isInItsPicture ? _tutorialHighlight->UnmaskOn(*image, _RCTargetOnHighlighted)
                          : _tutorialHighlight->UnmaskAround(place, whole, _RCTargetOnHighlighted);
}

Task<> TutorialView::PointAtFirst()
{
    if (_bubble) MoveClearOf(*_bubble, PixelsOfAll());
    if (!_showHand) co_return;
    _hand = co_await _handFactory->Create();
    PlaceHand();
}

Bounds TutorialView::PixelsOfAll() const
{
    const Rectangle& first = *_highlightedImages.front();
    Bounds all = ToScreen(first.Owner(), first.Inside());
    for (const Ref<Rectangle>& place : _highlightedImages) all = all.With(ToScreen(place->Owner(), place->Inside()));
    return all;
}

void TutorialView::PlaceHand()
{
    const Ref<Rectangle>& first = _highlightedImages.front();
    if (!first) return;
    Bounds pixels = ToScreen(first->Owner(), Whole(*first));
    if (_showsTab) pixels.Min.X = pixels.Max.X = pixels.Centre().X;  // next to its corner begins another
    _hand->TapCornerOf(pixels);
}

// The widget moves when the window changes.
void TutorialView::LateUpdate()
{
    if (_hand && _dynamicHighlightPos && !_disposed) PlaceHand();
}

void TutorialView::Dispose()
{
    if (std::exchange(_disposed, true)) return;
    if (Exists()) FadeAway(Owner());
    if (_tutorialHighlight) _tutorialHighlight->Dispose();
    if (_hand) _hand->Dispose();
    if (OnDispose) OnDispose();
}
