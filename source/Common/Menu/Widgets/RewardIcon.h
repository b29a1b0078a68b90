#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Base/Ref.h"
#include "Engine/Data/Names.h"
#include "Engine/Scene/Component.h"
#include "Framework/Bank/BankItem.h"

class DynamicTexts;
class Image;
class Language;
class PrizeIcons;
class Scrivo;

enum class AmountStyle : uint8_t {
    Value,    // x1, x5, 90m, 30s
    Short,    // nothing for one, x5, 30m, 1h
    Minutes,  // x1, x5, 90 min, 30 sec
    Number,   // 1,250; times as in Value
};
const NameTable& NamesOf(AmountStyle);

// A prize: its picture and its amount.
class RewardIcon : public Component
{
public:
    AmountStyle Style = AmountStyle::Value;

    void Set(const BankItem& prize);
    void SetIcon(const BankItem& prize);  // leaves the text alone
    void SetText(const std::string& text);
    void SetTextColour(const Colour& colour);

    void Fields(FieldList& f) override;

private:
    std::string AmountOf(const BankItem& prize) const;

    Ref<Image> _icon;
    Ref<Scrivo> _amount;          // optional
    Ref<SceneObject> _unlimited;  // optional: the sign on what is given for a time
    Ref<SceneObject> _double;     // optional: the sign on what doubles others
    bool _showsPiles = true;      // off where a pile of coins would be too small to read
    Service<PrizeIcons> _icons;
    Service<DynamicTexts> _texts;
    Service<Language> _language;
};
