#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Scrivo;

// A bar with "14/20" on it. Needs a Slider on the same object, which draws it.
class ProgressBar : public Component
{
public:
    void Set(int done, int total);
    // Fills and counts up from what it shows. It never runs backwards: less, or another total, is shown at once.
    Task<> CountTo(int done, int total, double seconds = 0.5);
    void SetText(const std::string& text);  // in place of the numbers, until the next change

    void Fields(FieldList& f) override;

private:
    void Show(float done);

    Ref<Scrivo> _label;                       // optional
    float _leastFill = 0.08f, _mostFill = 1;  // of a bar that has begun: a shorter fill would lose its round ends
    float _done = 0;
    int _total = 0;
    Motion _counting;
};
