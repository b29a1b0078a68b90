#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Bank/BankItem.h"

class DynamicTexts;
class Image;
class Language;
class Scrivo;
class Template;
struct ShopItemIcons;

// One field on the card of a bundle.
class BundlePart : public Component
{
public:
    virtual void SetPartData(const BankItemList& part, const std::string& iconId) = 0;
};

class CoinBundlePart : public BundlePart
{
public:
    void SetPartData(const BankItemList& part, const std::string& iconId) override;
    void Fields(FieldList& f) override;

private:
    Ref<Image> _coinIcon;
    Ref<Scrivo> _txtCoin;
    Service<const ShopItemIcons> _itemIcons;
    Service<const Language> _language;
};

// Shows the items of its part, two to a row.
class PowerUpBundlePart : public BundlePart
{
public:
    void SetPartData(const BankItemList& part, const std::string& iconId) override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _partGrid;
    AssetRef<Template> _partItem;
};

// Also shows the longest time for which one of its items is unlimited.
class BoosterBundlePart : public PowerUpBundlePart
{
public:
    void SetPartData(const BankItemList& part, const std::string& iconId) override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _infinitePanel;  // optional
    Ref<Scrivo> _txtTime;
    Service<const DynamicTexts> _texts;
};

class HeartBundlePart : public BundlePart
{
public:
    void SetPartData(const BankItemList& part, const std::string& iconId) override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtTime;
    Service<const DynamicTexts> _texts;
};
