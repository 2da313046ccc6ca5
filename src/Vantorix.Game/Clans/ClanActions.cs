namespace Vantorix.Game;

/// <summary>
/// The action that the player can take with a clan, on its row and its card: ask to join it, withdraw that request, or
/// challenge it to a battle.
/// </summary>
static class ClanActions
{
    /// <summary>Returns the action for a clan, or null if there is none.</summary>
    /// <param name="ownClanId">0 if the player is in no clan.</param>
    /// <param name="hasAsked">Whether the player has asked to join this clan.</param>
    public static RowAction? FindAction(ClanInfo clan, int ownClanId, bool hasAsked)
    {
        if (ownClanId != 0)
            return ownClanId == clan.Id ? null : OwnClanBattle.FindAction(clan);
        if (hasAsked)
            return new("clan_join_withdraw", () => WithdrawJoinRequest(clan));
        if (clan.MemberCount >= clan.MaxMemberCount)
            return null;
        return new("btn_join", () => AskToJoin(clan))
        {
            IsDimmed = !HomeEntries.Clan.IsUnlocked || HomeEntries.HighestOpenLevel < clan.RequiredLevel,
        };
    }

    /// <summary>Asks to join, or tells the player what is missing: a campaign level or the gold for the fee.</summary>
    static void AskToJoin(ClanInfo clan)
    {
        if (!HomeEntries.Clan.IsUnlocked)
            ToastManager.Instance.Show(
                Localize(LocalizationKey.msg_pass_x_lv_campaign_first, HomeEntries.Clan.UnlockLevel - 1)
            );
        else if (HomeEntries.HighestOpenLevel < clan.RequiredLevel)
            ToastManager.Instance.Show(Localize("clan_level_lacks"));
        else if (!Wallet.HasGold(clan.JoinFee))
            PurchasePopup.OfferMissingGold(clan.JoinFee);
        else if (clan.JoinFee > 0)
            ConfirmPopup.Instance.Show(
                Localize("clan_join_fee_ask", clan.Name, FormatNumber(clan.JoinFee)),
                () => SendJoinRequest(clan)
            );
        else
            SendJoinRequest(clan);
    }

    static void SendJoinRequest(ClanInfo clan)
    {
        if (ClosedFeatures.NotifyIfClosed(ClosableFeatures.clan))
            return;
        PlayerNamePopup.EnsureName(() =>
        {
            AskToJoinClanRequest request = new()
            {
                ClanId = clan.Id,
                CampaignLevel = HomeEntries.HighestOpenLevel,
                SeenJoinFee = clan.JoinFee,
            };
            ClanDeals.MakeDeal(ClanDeals.JoinClan, request, ConfirmJoinRequest);
        });
    }

    static void ConfirmJoinRequest()
    {
        ClanScreen.ReloadIfOpen();
        ToastManager.Instance.Show(Localize("clan_join_requested"), 3);
    }

    static void WithdrawJoinRequest(ClanInfo clan)
    {
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            new WithdrawJoinRequestRequest { ClanId = clan.Id },
            static answer =>
                WaitingPopup.Instance.Finish(() =>
                {
                    ClanScreen.ReloadIfOpen();
                    if (answer.HasPaidFee)
                        ToastManager.Instance.Show($"{Localize("mail_title")}: {Localize("mail_clan_fee")}");
                }),
            static problem => WaitingPopup.Instance.FinishWithError(problem)
        );
    }
}
