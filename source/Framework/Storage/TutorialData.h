#pragma once
#include "Framework/Storage/OnlineStorageObject.h"
#include <vector>

class TutorialData : public StorageObject
{
public:
    const std::vector<std::string>& PassedTutorials() const { return _passedTutorials; }
    bool IsTutorialPassed(const std::string& tutorialId) const;
    void AddPassedTutorial(const std::string& tutorialId);

    std::string StorageId() const override { return "tutorial_data"; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    std::vector<std::string> _passedTutorials;
};
