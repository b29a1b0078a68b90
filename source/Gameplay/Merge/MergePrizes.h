#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"

struct PieceMergePrize
{
    std::vector<BankItem> Prizes;
    void Fields(FieldList& f) { f.FIELDS(Prizes); }
};

// What an item pays when it is merged for the first time: an asset, and a service of the project.
class MergePrizes
{
public:
    const PieceMergePrize* Item(const std::string& itemId) const  // null when it has no entry
    {
        const auto found = _prizes.find(itemId);
        return found == _prizes.end() ? nullptr : &found->second;
    }
    void Fields(FieldList& f) { f.FIELDS(_prizes); }

private:
    SDictionary<std::string, PieceMergePrize> _prizes;
};
