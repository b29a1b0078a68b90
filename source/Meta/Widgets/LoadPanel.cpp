#include "Meta/Widgets/LoadPanel.h"

#include "Engine/Base/Log.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"

void LoadPanel::Created()
{
    _btnTryAgain->AddListener([this] { Load(_loader).Forget(); }, Life());
}

Task<> LoadPanel::Load(Loader loader)
{
    _loader = std::move(loader);
    const CancelToken load = _load.Begin();
    _noNetPanel->SetActive(false);
    _emptyPanel->SetActive(false);
    _waitPanel->SetActive(true);

    const bool isLoaded = co_await Try(load);
    if (load.IsCancelled() || !Exists()) co_return;
    _waitPanel->SetActive(false);
    _noNetPanel->SetActive(!isLoaded);
}

Task<> LoadPanel::Reload()
{
    if (!_loader) co_return;
    // Without rows there is nothing to keep in sight, and a panel that shows must be taken down afterwards.
    if (_waitPanel->IsActiveSelf() || _noNetPanel->IsActiveSelf()) co_await Load(_loader);
    else co_await Try(_load.Begin());
}

Task<bool> LoadPanel::Try(CancelToken load)
{
    try
    {
        const Loader loader = _loader;
        co_return co_await loader(load);
    }
    catch (const std::exception& error)
    {
        if (!load.IsCancelled()) Log::Exception(error, "loading a list");
        co_return false;
    }
}

void LoadPanel::ShowEmpty(bool isEmpty) { _emptyPanel->SetActive(isEmpty); }

void LoadPanel::Fields(FieldList& f) { f.FIELDS(_waitPanel, _noNetPanel, _emptyPanel, _btnTryAgain); }
