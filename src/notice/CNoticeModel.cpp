/*
 * Loads the page with the notice list when the panel starts.
 */
#include "notice/CNoticeModel.h"

#include "net/CNetwork.h"

void CNoticeModel::start() {
    loadUrl(CNetwork::NOTICE_URL() + "Notice/noticeList");
}
