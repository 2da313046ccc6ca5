/*
 * Picks the button for a clan and carries out its joining side. ChoiceFor offers nothing for the
 * player's own clan, nor for a full clan that has not been asked. Join makes the local checks
 * before Ask sends the request, and Cancel withdraws it. Ask and Cancel both have the clan data
 * read again from their callbacks.
 */
namespace Vantorix.Game;

/// <summary>The button on a clan's row and card: ask to join, withdraw that request, or challenge the clan.</summary>
static class ClanGate
{
    /// <param name="ownClan">0 if the player is in no clan.</param>
    public static ClanChoice? ChoiceFor(ClanInfo clan, int ownClan, bool hasAsked) =>
        ownClan != 0 ? ownClan == clan.clanId ? null : ClanMatches.ChoiceFor(clan)
        : hasAsked ? new("clan_take_back", () => Cancel(clan))
        : clan.memberCount < clan.maxSize ? new("btn_join", () => Join(clan)) { IsDim = !HomeWays.Clan.IsOpen || HomeWays.Level < clan.reqLevel }
        : null;

    /// <summary>
    /// A dim button still leads here. The first two checks are the ones that dim it, so that a
    /// click explains what is lacking. Gold is checked before the fee is confirmed, and a free clan
    /// skips the question.
    /// </summary>
    static void Join(ClanInfo clan)
    {
        // The message names the level to pass, one below the opening level: 9 if clans open at 10.
        if (!HomeWays.Clan.IsOpen)
            ToastManager.instance.Show(Say(LocalizationKey.msg_pass_x_lv_campaign_first, HomeWays.Clan.Level - 1));
        else if (HomeWays.Level < clan.reqLevel)
            ToastManager.instance.Show(Say("clan_level_lacks"));
        else if (!Wallet.CheckGold(clan.joinFee))
            UIDialogBuyItem.CallShowGoldEnough(clan.joinFee);
        else if (clan.joinFee > 0)
            DialogConfirm.Instance.Show(Say("clan_fee_ask", clan.name, Number(clan.joinFee)), () => Ask(clan));
        else
            Ask(clan);
    }

    static void Ask(ClanInfo clan)
    {
        if (!Closed.Tell(BFlag.clan))
            UIInputName.Before(() => ClanDeals.Make(ClanDeals.Join, new AskJoinClanRequest { clanId = clan.clanId, level = HomeWays.Level, fee = clan.joinFee }, static () =>
            {
                ClanHomeManager.ReadAgain();
                ToastManager.instance.Show(Say("clan_asked_now"), 3);
            }));
    }

    static void Cancel(ClanInfo clan)
    {
        // Both callbacks hide the waiting display, and messages only follow once it is hidden.
        UIWaiting.Instance.Show();
        GameRequests.AskClan(new CancelSentJoinClanRequest { clanId = clan.clanId }, static answer => UIWaiting.Instance.Hide(() =>
        {
            ClanHomeManager.ReadAgain();
            if (answer.hasFee)
                ToastManager.instance.Show($"{Say("mail_title")}: {Say("mail_clan_fee")}");
        }), static problem => UIWaiting.Instance.Hide(problem));
    }
}
