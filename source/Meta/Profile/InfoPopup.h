#pragma once
#include "Common/Text/Scrivo.h"

class Pointer;

// A line of explanation that goes at the next touch, wherever that lands.
class InfoPopup : public Component
{
public:
    void ShowPopup(const std::string& info);

    void Update() override;
    void Fields(FieldList& f) override { f.FIELDS(_txtInfo); }

private:
    Ref<Scrivo> _txtInfo;
    Service<Pointer> _pointer;
};
