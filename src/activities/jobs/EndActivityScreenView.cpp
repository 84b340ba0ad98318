/*
 * Asks whether the shift should end, and gives the waiting caller one answer. Show takes the
 * question from the arguments. Answer and Hide both empty _question before they reply, so the
 * first of them decides and a later call finds nothing to answer.
 */
#include "activities/jobs/EndActivityScreenView.h"

#include "activities/jobs/PaidCurrency.h"
#include "player/players/PlayerService.h"
#include "session/features/ActivityFeature.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;
using Utils::ServiceLocator;

void EndActivityScreenView::OnCreated() {
    _confirmButton->OnClick().Subscribe(this, &EndActivityScreenView::Confirm);
    _closeButton->OnClick().Subscribe(this, [this] { Answer(false); });
}

Routine EndActivityScreenView::Show(ScreenFlow::ScreenArguments args) {
    _question = Ref(args.TryAs<Question>());
    ShowEarnings();
    co_return;
}

void EndActivityScreenView::ShowEarnings() {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // The player may have left the world while the screen was opening.
    if (!player)
        return;
    const auto& tracker = player->ActivityTracker();
    const WalletSystem::Money maximum = tracker->MaximumPayment();
    const WalletSystem::Currency currency = PaidCurrency(maximum);
    _currencyImage->SetSprite(_currencyIcons->GetOrDefault(currency));
    // One currency indexes both amounts: 30 earned of at most 120 reads 30/120.
    _amount->SetText(Format("{0}/{1}", tracker->TotalEarned()[currency], maximum[currency]));
}

// The question is tested here as well as in Answer, so a second click does not send the change of
// job again.
void EndActivityScreenView::Confirm() {
    if (!_question)
        return;
    // Without a connection nothing is sent, but the question is still answered with yes.
    if (const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        connection->Activity->SendChangeActivity({});
    Answer(true);
}

void EndActivityScreenView::Answer(bool isAccepted) {
    // MoveBack may call Hide at once, which must not answer in the player's place.
    const Ref<Question> question = std::exchange(_question, nullptr);
    if (!question)
        return;
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack({}, ScreenFlow::WhenBusy::Enqueue);
    // Uses the local reference, as the member is already empty.
    question->AcceptEndOfActivity().TrySetResult(isAccepted);
}

Routine EndActivityScreenView::Hide(ScreenFlow::ScreenArguments) {
    // A question that is still here was answered by neither button, so leaving the screen counts
    // as no.
    if (const Ref<Question> question = std::exchange(_question, nullptr))
        question->AcceptEndOfActivity().TrySetResult(false);
    co_return;
}

}
