#pragma once
#include "Framework/Storage/OnlineStorageObject.h"

class LevelDef : public DefinitionObject
{
public:
    int32_t MaxLevel = 0;

    std::string DefinitionId() const override { return "level_def"; }
    void Fields(FieldList& f) override;
};
