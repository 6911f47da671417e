/*
 * Runs the continuation at once when no check is due, otherwise after the server's answer,
 * whatever its result.
 */
#include "home/HourlyCheck.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"

void checkHourly(engine::Callback<void()> goOn) {
    if (!CSave::I()->IsCheckLoginBonus()) return goOn();
    const CNetwork::Done answered{engine::nobody, [goOn](int result) {
                                      // A failure leaves the check time as it was.
                                      if (result == NET_OK) CSave::I()->UpdateLoginBonusCheckTime();
                                      goOn();
                                  }};
    CNetwork::I()->CheckHourlyData(underLoading(answered));
}
