namespace Vantorix.Game;

/// <summary>The button on a clan's row and card: ask to join, withdraw that request, or challenge the clan.</summary>
static class ClanActions
{
    /// <param name="ownClan">0 if the player is in no clan.</param>
    public static RowAction? ActionFor(ClanInfo clan, int ownClan, bool hasAsked)
    {
        if (ownClan != 0)
            return ownClan == clan.clanId ? null : ClanMatches.ActionFor(clan);
        if (hasAsked)
            return new("clan_take_back", () => Cancel(clan));
        if (clan.memberCount >= clan.maxSize)
            return null;
        return new("btn_join", () => Join(clan))
        {
            IsDim = !HomeEntries.Clan.IsOpen || HomeEntries.Level < clan.reqLevel,
        };
    }

    static void Join(ClanInfo clan)
    {
        if (!HomeEntries.Clan.IsOpen)
            ToastManager.instance.Show(
                Localize(LocalizationKey.msg_pass_x_lv_campaign_first, HomeEntries.Clan.Level - 1)
            );
        else if (HomeEntries.Level < clan.reqLevel)
            ToastManager.instance.Show(Localize("clan_level_lacks"));
        else if (!Wallet.CheckGold(clan.joinFee))
            UIDialogBuyItem.CallShowGoldEnough(clan.joinFee);
        else if (clan.joinFee > 0)
            DialogConfirm.Instance.Show(
                Localize("clan_fee_ask", clan.name, Number(clan.joinFee)),
                () => SendJoinRequest(clan)
            );
        else
            SendJoinRequest(clan);
    }

    static void SendJoinRequest(ClanInfo clan)
    {
        if (!ClosedFeatures.CheckAndNotify(BFlag.clan))
            UIInputName.EnsureName(() =>
                ClanDeals.Make(
                    ClanDeals.Join,
                    new AskJoinClanRequest
                    {
                        clanId = clan.clanId,
                        level = HomeEntries.Level,
                        fee = clan.joinFee,
                    },
                    static () =>
                    {
                        ClanHomeManager.ReloadIfOpen();
                        ToastManager.instance.Show(Localize("clan_asked_now"), 3);
                    }
                )
            );
    }

    static void Cancel(ClanInfo clan)
    {
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            new CancelSentJoinClanRequest { clanId = clan.clanId },
            static answer =>
                UIWaiting.Instance.Hide(() =>
                {
                    ClanHomeManager.ReloadIfOpen();
                    if (answer.hasFee)
                        ToastManager.instance.Show($"{Localize("mail_title")}: {Localize("mail_clan_fee")}");
                }),
            static problem => UIWaiting.Instance.Hide(problem)
        );
    }
}
