#pragma once
#include "Framework/Storage/OnlineStorageObject.h"

// An object that the server can configure with a JSON text of its own.
struct ITempDefable
{
    virtual void SetData(const std::string& json) = 0;
    virtual std::string GetData() const = 0;

protected:
    ~ITempDefable() = default;
};

class TempDef : public DefinitionObject
{
public:
    std::string JsonData;
    ITempDefable* TempDefable = nullptr;  // whom the text is for; not stored

    void SetData()
    {
        if (TempDefable) JsonData = TempDefable->GetData();
    }
    std::string DefinitionId() const override { return "temp_def"; }
    bool IgnoreCache() const override { return true; }
    void Fields(FieldList& f) override;
};
