#include "social/card/AttributeSelectionPopup.h"

#include "foundation/callbacks/ActionExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

using namespace Engine;
using Vostra::VXCore::Utils::Extensions::Fire;

void AttributeSelectionPopup::OnCreated() {
    _backButton->OnClick().Subscribe(this, &AttributeSelectionPopup::Close);
    _scrollView->SubscribeToCells(&AttributeCellView::OnClick, this, &AttributeSelectionPopup::EntryClicked);
}

Routine AttributeSelectionPopup::Show(ScreenFlow::ScreenArguments args) {
    if (const Args* const given = args.TryAs<Args>()) {
        _args = *given;
        _scrollView->Generate(given->Attributes);
        _title->SetText(given->Title);
    }
    return {};
}

void AttributeSelectionPopup::EntryClicked(AttributeCellView& cell) {
    if (!_args)
        return;
    const auto onAttributeSelected = _args->OnAttributeSelected;
    const AttributeEntry chosen = cell.Entry();
    Close();
    Fire(onAttributeSelected, chosen);
}

void AttributeSelectionPopup::Close() {
    _args.reset();
    Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(
        *this, {}, ScreenFlow::WhenBusy::Enqueue);
}

}
