namespace Vantorix.Game;

// The page of all clans, and what a player without a clan sees instead of the other pages.
public sealed partial class ClanScreen
{
    const float NoClanPanelY = -70;
    const float LoweredNoClanPanelY = -440;

    /// <summary>The clans on the page of all clans, or null while another page is open.</summary>
    List<ClanInfo>? foundClans;

    void LoadClans()
    {
        // For a player without a clan, the server lists those first that accept this level.
        int level = ownClanInfo!.Clan != null ? 0 : HomeEntries.HighestOpenLevel;
        RequestContent(
            new SearchClanRequest { ClanName = SearchField.Value, CampaignLevel = level },
            reply =>
            {
                foundClans = reply.Clans;
                ShowFoundClans();
            }
        );
    }

    /// <summary>Called again when clan battles change, because they decide which clans can be challenged.</summary>
    void ShowFoundClans()
    {
        if (foundClans != null && this.Exists())
            ShowEntries(foundClans.Select(CreateClanEntry), "clan_not_found");
    }

    /// <summary>
    /// Lets a player without a clan find or create one. The clans that the player has asked to join are listed above.
    /// </summary>
    void ShowNoClanPanel(List<ClanInfo> requestedClans)
    {
        bool hasAskedToJoin = requestedClans.Count > 0;
        ClearPage(hasAskedToJoin ? "" : "clan_none");
        ResizeList(hasSearchBar: false);
        NoClanPanel.SetActive(true);
        float panelY = hasAskedToJoin ? LoweredNoClanPanelY : NoClanPanelY;
        NoClanPanel.Get<UIRect>()!.AnchoredPosition = new Vector2(0, panelY);
        if (hasAskedToJoin)
            ShowEntries([
                new(Sprite.Load("icons/clock"), Localize("clan_join_requests"), Localize("clan_join_requests_about")),
                .. requestedClans.Select(CreateClanEntry),
            ]);
    }

    ListEntry CreateClanEntry(ClanInfo clan)
    {
        string points = FormatNumber(clan.Points);
        string description =
            clan.JoinFee > 0
                ? Localize(
                    "clan_row_with_fee",
                    points,
                    clan.MemberCount,
                    clan.MaxMemberCount,
                    FormatNumber(clan.JoinFee)
                )
                : Localize("clan_row", points, clan.MemberCount, clan.MaxMemberCount);
        bool hasAsked = ownClanInfo!.RequestedClans.Exists(asked => asked.Id == clan.Id);
        return new(
            GetEmblemSprite(clan.Emblem),
            clan.Rank > 0 ? $"{clan.Rank}. {clan.Name}" : clan.Name,
            description,
            ClanActions.FindAction(clan, ownClanInfo.Member.ClanId, hasAsked)
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.Id),
        };
    }

    public void ClickFind()
    {
        SoundManager.PlayClick();
        OpenPage(Page.Clans);
    }

    public void ClickCreate()
    {
        SoundManager.PlayClick();
        if (!ClosedFeatures.NotifyIfClosed(ClosableFeatures.clan))
            PlayerNamePopup.EnsureName(() => ClanEditorPopup.Instance.Show(CreateClan));
    }

    void CreateClan(ClanInfo clan) => SendAndReload(ClanDeals.CreateClan, new CreateClanRequest { Clan = clan });
}
