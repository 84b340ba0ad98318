#pragma once

#include "activities/delivery/DeliveryMinigameService.h"
#include "activities/jobs/ActivityService.h"
#include "boot/steps/Initializer.h"

// Start-up steps for jobs and deliveries.
namespace Quenlow::Zimbary::Gameplay::Initialization {

class ActivityServiceInitializer final : public ServiceInitializer<ActivitySystem::ActivityService> {
public:
    Engine::Handle<ActivitySystem::ListOfActivitiesOutfits> _outfits;

protected:
    Engine::Ref<ActivitySystem::ActivityService> MakeService() override {
        return Engine::Make<ActivitySystem::ActivityService>(_outfits);
    }
};

class DeliveryMinigameServiceInitializer final
    : public ServiceInitializer<Delivery::DeliveryMinigameService> {
public:
    Engine::Handle<ToastSystem::ToastViewConfig> _leaveDeliveryToastConfig;

protected:
    Engine::Ref<Delivery::DeliveryMinigameService> MakeService() override {
        return Engine::Make<Delivery::DeliveryMinigameService>(_leaveDeliveryToastConfig);
    }
};

}
