#pragma once
#include "Common/Tutorial/TutorialHand.h"
#include "Common/Tutorial/TutorialHighlight.h"

class DynamicTexts;
class Oven;
class Scrivo;

// Leads through the first bread of a visit with a hand and one line of text. Each step follows only the one before it.
class BakeryTutorial : public Component
{
public:
    enum class Step : uint8_t { Knead, Bake, TakeOut, Serve, Over };

    Step Current() const { return _step; }
    void ShowTap(Step step, Vector3 at) { Show(step, at, std::nullopt).Forget(); }
    void ShowDrag(Step step, Vector3 from, Vector3 to) { Show(step, from, to).Forget(); }
    Task<> ShowWaiting(const Oven& oven);  // while the first bread bakes, only that oven is lit
    void End();

    void Destroyed() override { RemovePointers(); }
    void Fields(FieldList& f) override { f.FIELDS(_text); }

private:
    Task<> Show(Step step, Vector3 at, std::optional<Vector3> to);
    void RemovePointers();

    Ref<Scrivo> _text;

    Service<TutorialHand::Factory> _hands;
    Service<TutorialHighlight::Factory> _highlights;
    Service<const DynamicTexts> _texts;
    Ref<TutorialHand> _hand;
    Ref<TutorialHighlight> _highlight;
    Step _step = Step::Knead;
};
