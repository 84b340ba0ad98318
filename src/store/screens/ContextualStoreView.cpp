/*
 * Builds one card per offer from templates; its controller, held from Show until Hide or
 * destruction, supplies the lists through Initialize and Refresh.
 */
#include "store/screens/ContextualStoreView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using ScreenFlow::ScreenArguments;
using ScrollView::StoreCellData;

void ContextualStoreView::OnDestroyed() {
    if (const Ref<StoreController> controller = std::exchange(Controller, nullptr))
        controller->Dispose();
}

Routine ContextualStoreView::Show(ScreenArguments args) {
    Controller = Make<StoreController>(*this, args.As<StoreScreenData>());
    return {};
}

Routine ContextualStoreView::Hide(ScreenArguments) {
    Controller = nullptr;
    return {};
}

void ContextualStoreView::Refresh(const StoreCells& newDataList) {
    if (newDataList.empty()) {
        // The event reaches StoreController::Close, which closes this popup, for example when a
        // purchase has used up the last offer.
        _onClose.Raise();
        return;
    }
    for (const Handle<SceneNode>& card : _content->Children())
        Destroy(card);
    for (const StoreCellData& data : newDataList) {
        // An offer can end after the list was built; its data is then null and it gets no card.
        if (const Offering offer = data.OfferData())
            Copy(*_templates.For(*offer), *_content).Init(data);
    }
}

}
