#pragma once
#include "Common/Tutorial/TutorialHand.h"

class DynamicTexts;
class Scrivo;

// Leads through the first bread of a visit with a hand and one line of text. Each step follows only the one before it.
class BakeryTutorial : public Component
{
public:
    enum class Step : uint8_t { Knead, Bake, TakeOut, Serve, Over };

    Step Current() const { return _step; }
    void ShowTap(Step step, Vector3 at) { Show(step, at, std::nullopt).Forget(); }
    void ShowDrag(Step step, Vector3 from, Vector3 to) { Show(step, from, to).Forget(); }
    void ShowWaiting();  // no hand, while the first bread bakes
    void End();

    void Destroyed() override { RemoveHand(); }
    void Fields(FieldList& f) override { f("_text", _text); }

private:
    Task<> Show(Step step, Vector3 at, std::optional<Vector3> to);
    void RemoveHand();

    Ref<Scrivo> _text;

    Service<TutorialHand::Factory> _hands;
    Service<const DynamicTexts> _texts;
    Ref<TutorialHand> _hand;
    Step _step = Step::Knead;
};
