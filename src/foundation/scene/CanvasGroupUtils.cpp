/*
 * Fades a canvas group by setting its alcha from an eased curve once per frame.
 */
#include "foundation/scene/CanvasGroupUtils.h"

#include "engine/core/Clock.h"
#include "engine/values/Curve.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

using namespace Engine;

Routine CanvasGroupUtils::Fade(Handle<CanvasGroup> canvasGroup, float initialAlpha, float finalAlpha,
    float totalTime, std::function<void()> onFinish) {
    const Curve alpha = Curve::EaseInOut(0, initialAlpha, 1, finalAlpha);
    for (float elapsed = 0; elapsed < totalTime; elapsed += Clock::FrameDuration()) {
        canvasGroup->SetAlpha(alpha.Evaluate(elapsed / totalTime));
        co_await NextFrame();
    }
    // The loop stops before the curve's end, and a total time of zero skips it, so the exact final
    // alpha is set here.
    canvasGroup->SetAlpha(finalAlpha);
    if (onFinish)
        onFinish();
}

}
