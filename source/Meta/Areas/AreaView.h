#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include <vector>

class Timeline;

// On a painted scene: its landmarks stand there from the start, or come in one after another.
class AreaView : public Component
{
public:
    Task<> ActivatePlate(int index, bool immediate);  // ends when it has arrived; nothing for an unknown one
    Task<> PlayAll();
    void ActivateAllPlate();  // also those on their way
    void DeactivateAll();

    void Fields(FieldList& f) override;

private:
    std::vector<Ref<Timeline>> _plates;  // how each landmark arrives, on the landmark itself
    bool _playsAll = false;
};
