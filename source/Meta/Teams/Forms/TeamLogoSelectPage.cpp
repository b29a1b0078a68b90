#include "Meta/Teams/Forms/TeamLogoSelectPage.h"

#include "Common/Controls/BaseBoard.h"
#include "Engine/Data/Fields.h"
#include "Meta/Teams/Forms/TeamLogoSelectItem.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include <vector>

void TeamLogoSelectPage::Created()
{
    AnimatedDialog::Created();
    const std::vector logos(_teamLogos->Logos.rbegin(), _teamLogos->Logos.rend());
    _items->Show<TeamLogoSelectItem>(logos, [this](TeamLogoSelectItem& item, const TeamLogoSprites::Entry& entry) {
        item.Show(entry.Logo, [this, id = entry.Id] {
            CloseAnimated();
            LogoSelected.Publish(id);
        });
    });
}

void TeamLogoSelectPage::Fields(FieldList& f) { f.FIELDS(_items); }
