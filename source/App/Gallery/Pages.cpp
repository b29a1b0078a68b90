#include "App/Gallery/ArcadePage.h"
#include "App/Gallery/ClipsPage.h"
#include "App/Gallery/EffectsPage.h"
#include "App/Gallery/FingerTrace.h"
#include "App/Gallery/FlightsPage.h"
#include "App/Gallery/Gallery.h"
#include "App/Gallery/MessageCard.h"
#include "App/Gallery/Parts/Lists/AccordionController.h"
#include "App/Gallery/Parts/Lists/ListView.h"
#include "App/Gallery/Parts/Parts.h"
#include "App/Gallery/Parts/Text/ScrivoStyle.h"
#include "App/Gallery/PlayersPage.h"
#include "App/Gallery/RewardsPage.h"
#include "App/Gallery/ShapesPage.h"
#include "App/Gallery/TestGroupSample.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastGift.h"
#include "Common/Dialogs/WebDialog.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Sound/VibrationController.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/Slider.h"
#include "Framework/Bank/BankIds.h"

// What the pages of the gallery do. None of this is part of the game.
namespace
{

void SetText(SceneObject& of, std::string_view path, std::string text)
{
    text = of.In().Get<Language>().Digits(std::move(text));
    (path.empty() ? of : *of.Child(path)).Get<Scrivo>().SetText(std::move(text));
}

// A dialog opens with its page and whenever the button is pressed.
class SampleDialog : public AnimatedUIAsync<SampleDialog>
{};

class DialogPage : public Component
{
public:
    void Created() override
    {
        BindTemplateAsync<SampleDialog>(Owner().In(), "gallery/sample-dialog", Owner());
        _btnOpen->AddListener([this] { Open(); }, Life());
    }
    void Started() override { Open(); }
    void Fields(FieldList& f) override { f.FIELDS(_btnOpen); }

private:
    void Open() { Owner().In().Get<SampleDialog::Factory>().Create().Forget(); }
    Ref<Button> _btnOpen;
};

class ToastPage : public Component
{
public:
    void Started() override
    {
        _btnShort->AddListener([this] { _toast->Show(_texts->GetText("OutOfCoin")); }, Life());
        _btnLong->AddListener([this] { _toast->Show(_texts->GetText("GalleryLongToast")); }, Life());
        _btnBig->AddListener([this] { _toast->Show(_language->Digits("+5"), 150, 2); }, Life());
        _btnGift->AddListener([this] { Give(); }, Life());
        int row = 0;
        for (auto [seconds, showSeconds] :
            {std::pair{3599, true}, {3723, true}, {59 * 60, false}, {2 * 3600 + 300, false}, {26 * 3600, true}})
            SetText(*_timeLabels, "Time" + std::to_string(++row), _times->GetTimeString(seconds, showSeconds));
        _toast->Show(_texts->GetText("OutOfCoin"));
        Give();
    }
    void Fields(FieldList& f) override { f.FIELDS(_btnShort, _btnLong, _btnBig, _btnGift, _giftPlace, _timeLabels); }

private:
    void Give()
    {
        auto& gift =
            Owner().In().Get<Assets>().Load<Template>("toasts/gift")->Copy(Owner().In(), *_giftPlace).Get<ToastGift>();
        gift.PlayToast({BankId::Coin, 50}, true).Forget();
    }

    Ref<Button> _btnShort, _btnLong, _btnBig, _btnGift;
    Ref<SceneObject> _giftPlace, _timeLabels;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<TimeUtility> _times;
    Service<Language> _language;
};

// Pages side by side and one below the other, moved by the finger or by buttons.
class PagerPage : public Component
{
public:
    void Started() override
    {
        Fill(*_across, *_pagesAcross);
        Fill(*_down, *_pagesDown);
        _btnBack->AddListener([this] { _across->SetTarget(_across->SelectedIndex() - 1); }, Life());
        _btnNext->AddListener([this] { _across->SetTarget(_across->SelectedIndex() + 1); }, Life());
    }
    void Fields(FieldList& f) override
    {
        f.FIELDS(_across, _down, _pagesAcross, _pagesDown, _btnBack, _btnNext, _txtShown);
    }

private:
    static constexpr int Pages = 5;
    void Fill(ScrollSnap& pager, ItemBoard& board)
    {
        static constexpr const char* Icons[] = {"pieces/apple+shadow", "treasure/gem+shadow", "pieces/clover+shadow",
            "treasure/star+shadow", "pieces/grapes+shadow"};
        for (int i = 0; i < Pages; ++i)
        {
            SceneObject& page = *board.AddItem();
            SetText(page, "Label", std::to_string(i + 1));
            page.Child("Icon")->Get<Image>().Shown = Owner().In().Get<Assets>().Load<Picture>(Icons[i]);
        }
        board.RefreshItems();
        pager.Screens = Pages;
        pager.StartingScreen = 2;
        pager.OnSelectedIndexChanged = [this](int) {
            SetText(*_txtShown, "", Format("{0} / {1}", _across->SelectedIndex() + 1, _down->SelectedIndex() + 1));
        };
        pager.StartExecute().Forget();
    }

    Ref<HorizontalScrollSnap> _across;
    Ref<VerticalScrollSnap> _down;
    Ref<ItemBoard> _pagesAcross, _pagesDown;
    Ref<Button> _btnBack, _btnNext;
    Ref<SceneObject> _txtShown;
};

// A list and a grid of items, to add to and to empty.
class BoardPage : public Component
{
public:
    void Started() override
    {
        _btnAdd->AddListener([this] { Add(1); }, Life());
        _btnClear->AddListener([this] { Clear(); }, Life());
        Add(8);
    }
    void Fields(FieldList& f) override { f.FIELDS(_list, _grid, _btnAdd, _btnClear); }

private:
    void Add(int count)
    {
        static constexpr const char* Icons[] = {"pieces/honey-jar+shadow", "boosters/bomb", "boosters/rocket",
            "boosters/disco", "icons/gift+shadow", "icons/key+shadow", "items/cupcake+shadow"};
        for (int i = 0; i < count; ++i, ++_added)
            for (auto* board : {&*_list, &*_grid})
            {
                SceneObject& item = *board->AddItem();
                item.Child("Icon")->Get<Image>().Shown =
                    Owner().In().Get<Assets>().Load<Picture>(Icons[_added % int(std::size(Icons))]);
                SetText(item, "Plate/Label", std::to_string(_added + 1));
            }
        _list->RefreshItems();
        _grid->RefreshItems();
    }
    void Clear()
    {
        _list->DeleteAllItems();
        _grid->DeleteAllItems();
    }
    Ref<ItemBoard> _list, _grid;
    Ref<Button> _btnAdd, _btnClear;
    int _added = 0;
};

// Tabs, and the bar of an accordion with its pages.
class TabsPage : public Component
{
public:
    void Started() override
    {
        auto buttons = _tabs->Owner().AllInChildren<Button>();
        for (int i = 0; i < int(buttons.size()); ++i)
            buttons[size_t(i)]->AddListener([this, i] { _tabs->ActivateItem(i); }, Life());
        _tabs->ActivateItem(0);

        static constexpr const char* Icons[] = {
            "icons/bags+shadow", "kit/crest", "kit/icon-home", "icons/trophy+shadow", "icons/smiley+shadow"};
        for (const char* icon : Icons)
        {
            _bar->AddItem();
            auto picture = Owner().In().Get<Assets>().Load<Picture>(icon);
            for (auto* board : {&*_strip, &_pages->Content()->Owner()})
                board->Children().back()->Child("Icon")->Get<Image>().Shown = picture;
        }
        _accordion->OnSelectedItemChanged.Subscribe(
            Life(), [this](const ElementSelected& selected) { _pager->SetTarget(selected.Index); });
        _pager->OnSelectedIndexChanged = [this](int page) {
            _accordion->ActivateElement(page);
            _slider->Select(page);
        };
        _pager->StartingScreen = 3;
        _pager->StartExecute().Forget();
    }
    void Fields(FieldList& f) override { f.FIELDS(_tabs, _bar, _accordion, _slider, _pager, _pages, _strip); }

private:
    Ref<TabController> _tabs;
    Ref<AccordionController> _bar;
    Ref<AccordionList> _accordion;
    Ref<AccordionSlider> _slider;
    Ref<HorizontalScrollSnap> _pager;
    Ref<ItemBoard> _pages;
    Ref<SceneObject> _strip;
};

// A list that keeps an element for each item, and one that makes only the rows in sight.
class SampleRow : public ListElementBaseAsync<std::string, SampleRow>
{
public:
    void UpdateContent(const std::string& data) override { SetText(Owner(), "Label", data); }
};
class SampleList : public ListViewBaseAsync<std::string, SampleRow>
{};

class ListPage : public Component
{
public:
    void Created() override { BindTemplateAsync<SampleRow>(Owner().In(), "gallery/sample-row", Owner()); }
    void Started() override
    {
        _short->SetData({_texts->GetText("KitGemsRow"), _texts->GetText("KitKeyRow"), _texts->GetText("KitHoneyRow")});
        _long->SetRowTemplate(Owner().In().Get<Assets>().Load<Template>("gallery/sample-row"));
        _long->SetRow = [this](SceneObject& row, int index) {
            SetText(row, "Label", Format("{0} {1}", _texts->GetText("KitRocketRow"), index + 1));
        };
        _long->SetRowCount(1000);
    }
    void Fields(FieldList& f) override { f.FIELDS(_short, _long); }

private:
    Ref<SampleList> _short;
    Ref<RecyclingList> _long;
    Service<DynamicTexts> _texts;
};

// Every style of text: a block for each colour, medium and bold beside each other.
class TextPage : public Component
{
public:
    void Started() override
    {
        auto block = Owner().In().Get<Assets>().Load<Template>("gallery/sample-texts");
        std::vector<SceneObject*> blocks;
        constexpr int Sizes = 7, Colours = 5;
        for (int colour = 0; colour < Colours; ++colour) blocks.push_back(&block->Copy(Owner().In(), *_blocks));
        for (const auto& [name, value] : ScrivoStyle::GetNames())
        {
            int colour = value / (2 * Sizes), size = value % Sizes;
            SceneObject& row = *blocks[size_t(colour)]->Child("Rows")->Children()[size_t(size)];
            auto& text = *row.Children()[size_t(value / Sizes % 2)];
            auto& style = text.Get<ScrivoStyle>();
            style.Style = TextStyle(value);
            style.SetStyle();
            text.Get<Scrivo>().SetText(_texts->GetText("GalleryWord"));
        }
        auto& ground = blocks.back()->Get<Image>();  // dark, for the white ones
        ground.Shown = Owner().In().Get<Assets>().Load<Picture>("kit/rounded");
        ground.Tint = Colour::Parse("#12305e").value();
    }
    void Fields(FieldList& f) override { f.FIELDS(_blocks); }

private:
    Ref<SceneObject> _blocks;
    Service<DynamicTexts> _texts;
};

// A button for every sound.
class SoundPage : public Component
{
public:
    void Started() override
    {
        auto& assets = Owner().In().Get<Assets>();
        for (const std::string& address : assets.In("sounds"))
        {
            SceneObject& item = *_board->AddItem();
            SetText(item, "Face/Label", address.substr(address.rfind('/') + 1));
            item.Get<Button>().AddListener([this, address] { Play(address); }, Life());
        }
        _board->RefreshItems();
    }
    void OnDisabled() override { _played.Stop(); }
    void Fields(FieldList& f) override { f.FIELDS(_board); }

private:
    void Play(const std::string& address)
    {
        _played.Stop();
        _sound = Owner().In().Get<Assets>().Load<AudioPlayer>(address);
        _played = _sound->Play();
    }
    Ref<ItemBoard> _board;
    std::shared_ptr<const AudioPlayer> _sound;
    AudioHandle _played;
};

// What a computer lacks and a phone has. Each stand-in says that it is one.
class DevicePage : public Component, public IVibrator
{
public:
    void Started() override
    {
        _btnWeb->AddListener(
            [this] { Owner().In().Get<WebDialog::Factory>().Create({"welcome.html"}).Forget(); }, Life());
        _btnBrowser->AddListener([this] { _pages->Publish({"about:blank"}); }, Life());
        _btnVibrate->AddListener([this] { Shake(); }, Life());
        _pages->Subscribe(Life(), [this](const PageRequested& page) { SetText(*_txtBrowser, "", page.Address); });
        _vibration->SetVibrator(this);
        Shake();
    }
    void Destroyed() override { _vibration->SetVibrator(nullptr); }
    void Vibrate(const std::vector<int64_t>& milliseconds, const std::vector<int32_t>& amplitudes) override
    {
        int64_t all = 0;
        for (int64_t time : milliseconds) all += time;
        int32_t most = amplitudes.empty() ? 0 : *std::max_element(amplitudes.begin(), amplitudes.end());
        ::Shake(*_phone, Property::LocalRotation, {0, 0, float(most) / 20}, std::max(0.1, double(all) / 1000), 30);
        SetText(*_txtVibration, "", Format(_texts->GetText("GalleryVibration", "{0}"), all, most));
    }
    void Fields(FieldList& f) override
    {
        f.FIELDS(_btnWeb, _btnBrowser, _btnVibrate, _phone, _txtVibration, _txtBrowser);
    }

private:
    void Shake()  // for one reason after the other
    {
        constexpr int Reasons = int(VibrationReason::PopupClose) + 1;
        _vibration->Vibrate(VibrationReason(_next++ % Reasons));
    }

    Ref<Button> _btnWeb, _btnBrowser, _btnVibrate;
    Ref<SceneObject> _phone, _txtVibration, _txtBrowser;
    Service<VibrationController> _vibration;
    Service<Topic<PageRequested>> _pages;
    Service<DynamicTexts> _texts;
    int _next = 0;
};

}  // namespace

void AddGalleryComponents(ComponentTypes& types)
{
    AddGalleryParts(types);
    types.Add<Gallery>();
    types.Add<ClipsPage>();
    types.Add<EffectsPage>();
    types.Add<FingerTrace>();
    types.Add<FlightsPage>();
    types.Add<MessageCard>();
    types.Add<PlayersPage>();
    types.Add<RewardsPage>();
    types.Add<ArcadePage>();
    types.Add<ShapesPage>();
    types.Add<TestGroupSample>();
    types.Add<SampleDialog>();
    types.Add<DialogPage>();
    types.Add<ToastPage>();
    types.Add<PagerPage>();
    types.Add<BoardPage>();
    types.Add<TabsPage>();
    types.Add<SampleRow>();
    types.Add<SampleList>();
    types.Add<ListPage>();
    types.Add<TextPage>();
    types.Add<SoundPage>();
    types.Add<DevicePage>();
}
