namespace Vantorix.Game;

// The page on which the members ask each other for aid: first their open requests, and below the items that the player
// can ask for.
public sealed partial class ClanScreen
{
    void LoadAidRequests() =>
        RequestContent(
            new ReadClanAidRequest(),
            reply => ShowEntries([.. CreateOpenRequestEntries(reply.AskedItems), .. CreateItemEntries(reply)])
        );

    IEnumerable<ListEntry> CreateOpenRequestEntries(List<ClanAid> requests)
    {
        string ownId = ownClanInfo!.Member.PlayerId;
        foreach (ClanAid aid in requests)
        {
            if (ClanAidItem.Find(aid.Item) is not { } item)
                continue;
            if (aid.PlayerId == ownId)
                yield return CreateOwnRequestEntry(aid, item);
            else if (!aid.IsGiven)
                yield return CreateOthersRequestEntry(aid, item);
        }
    }

    /// <summary>
    /// Returns the items that the player can ask for. Players who have to wait for their next request see how long
    /// instead. There are no rows while the player's last request is open.
    /// </summary>
    IEnumerable<ListEntry> CreateItemEntries(ReadClanAidResponse reply)
    {
        string ownId = ownClanInfo!.Member.PlayerId;
        bool hasOpenRequest = reply.AskedItems.Exists(aid => aid.PlayerId == ownId);
        if (hasOpenRequest)
            yield break;
        TimeSpan wait = TrustedTime.ToDate(reply.NextRequestTime) - TrustedTime.Instance.UtcNow;
        if (wait > TimeSpan.Zero)
        {
            yield return new(
                Sprite.Load("icons/clock"),
                Localize("clan_help_next_request", (int)Math.Ceiling(wait.TotalHours)),
                Localize("clan_help_next_request_about")
            );
            yield break;
        }
        foreach (ClanAidItem item in ClanAidItem.All)
            yield return new(
                Rewards.FindIcon(item.Reward),
                item.Label,
                Localize("clan_help_about"),
                new("clan_help_request", () => RequestAid(item.Type))
            );
    }

    /// <summary>
    /// Returns the row of the player's own request, with a button to cancel it, or to claim what a member has given.
    /// </summary>
    ListEntry CreateOwnRequestEntry(ClanAid aid, ClanAidItem item)
    {
        Sprite? icon = Rewards.FindIcon(item.Reward);
        if (!aid.IsGiven)
        {
            RowAction cancel = new("clan_cancel", () => SendAndReload(new WithdrawClanAidRequest()));
            return new(icon, item.Label, Localize("clan_help_waits"), cancel);
        }
        string description =
            aid.GiverName == ""
                ? Localize("clan_help_came")
                : Localize("clan_help_from", RankingRow.GetDisplayName(aid.GiverName));
        return new(icon, item.Label, description, new("btn_claim", ClaimAid));
    }

    /// <summary>Returns the row of another member's request, with a button to give the item.</summary>
    ListEntry CreateOthersRequestEntry(ClanAid aid, ClanAidItem item)
    {
        RowAction give = new("clan_help_give", () => AskToGiveAid(aid, item))
        {
            IsDimmed = !ClanAidItem.CanGive(aid.Item),
        };
        string description = Localize("clan_help_wanted", RankingRow.GetDisplayName(aid.Name));
        return new(Rewards.FindIcon(item.Reward), item.Label, description, give)
        {
            PlayerId = aid.PlayerId,
            CardPlace = PlayerCardPlace.OwnClan,
        };
    }

    void RequestAid(ClanAidType type) =>
        SendAndReload(new AskClanAidRequest { Item = type }, _ => AnalyticsManager.Instance.ReportAidRequested(type));

    void ClaimAid() => SendAndReload(ClanDeals.ClaimAid, new ClaimClanAidRequest());

    void AskToGiveAid(ClanAid aid, ClanAidItem item)
    {
        if (!ClanAidItem.CanGive(aid.Item))
        {
            ToastManager.Instance.Show(Localize("clan_help_give_lacks"));
            return;
        }
        ConfirmPopup.Instance.Show(
            Localize("clan_help_give_ask", RankingRow.GetDisplayName(aid.Name), item.Label),
            () =>
            {
                string thanks = Localize("clan_help_given", WithPassBonus(ClanRules.PointsForAid));
                SendAndReload(ClanDeals.GiveAid, new GiveClanAidRequest { AidId = aid.Id }, thanks);
            }
        );
    }
}
