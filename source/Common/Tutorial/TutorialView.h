#pragma once
#include "Common/Tutorial/TutorialHand.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Engine/Interface/Button.h"
#include <functional>
#include <span>

// What a tutorial of the menu shows: its own words, and the dark with holes over the buttons that it is about.
class TutorialView : public SpawnableComponent
{
public:
    // Copies any view's template to the top of the scene.
    class Factory
    {
    public:
        explicit Factory(Scope& scope) : _scope(scope) {}
        TutorialView& Create(const Template& from) const;

    private:
        Scope& _scope;
    };

    Ref<Button> BtnDispose;           // may be none
    std::function<void()> OnDispose;  // the last thing that Dispose does

    void SetButtons(std::span<const Ref<Button>> buttons);  // they get holes too
    void Uncover(Rectangle& place) { _highlightedImages.push_back(place); }
    void Dispose() override;

    void Created() override { _tutorialCanvas->SetActive(false); }
    void Started() override { ShowAfterDelay().Forget(); }
    void Update() override;
    void LateUpdate() override;
    void Fields(FieldList& f) override;

protected:
    virtual Task<> Show();

private:
    Task<> ShowAfterDelay();
    void CutHoles();
    TutorialHighlight::Handle Unmask(Rectangle& place);
    Task<> PointAtFirst();
    Bounds PixelsOfAll() const;
    void PlaceHand();

    Ref<SceneObject> _tutorialCanvas;
    Ref<Rectangle> _bubble;                          // is kept clear of the holes; may be none
    std::vector<Ref<Rectangle>> _highlightedImages;  // one with a picture gets a hole of that shape
    float _showDelay = 0;                            // game seconds
    bool _showHighlight = true, _showHand = true, _skipable = false;
    bool _dynamicHighlightPos = true;     // the holes move with what they show
    bool _RCTargetOnHighlighted = false;  // the holes catch touches
    bool _showsTab = false;               // it is framed, so that the tabs beside it stay dark

    Service<TutorialHighlight::Factory> _tutorialHighlightFactory;
    Service<TutorialHand::Factory> _handFactory;
    Service<Pointer> _pointer;

    Ref<TutorialHighlight> _tutorialHighlight;
    Ref<TutorialHand> _hand;
    bool _skipped = false, _disposed = false;
};
