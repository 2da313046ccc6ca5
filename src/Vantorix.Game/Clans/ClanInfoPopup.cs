namespace Vantorix.Game;

/// <summary>
/// The card of a clan, which may be the player's own: its description, its terms for joining, and its members.
/// </summary>
public sealed class ClanInfoPopup : SingletonPopup<ClanInfoPopup>
{
    public Image EmblemImage = null!;
    public Text NameText = null!;
    public Text LeaderText = null!;
    public Text DescriptionText = null!;
    public Text PointsText = null!;
    public Text MemberCountText = null!;
    public Text TermsText = null!;
    public GameObject MemberContainer = null!;
    public Button ActionButton = null!;

    readonly List<ListRow> shownRows = [];

    public static void OpenClan(int clanId) => OpenClan(new ReadFullClanInfoRequest { ClanId = clanId });

    /// <summary>Opens the card of the clan that this player is in.</summary>
    public static void OpenClanOf(string playerId) => OpenClan(new ReadFullClanInfoRequest { PlayerId = playerId });

    static void OpenClan(ReadFullClanInfoRequest request)
    {
        SoundManager.PlayClick();
        WaitingPopup.Instance.Show();
        ClanRequests.Send(
            request,
            answer => WaitingPopup.Instance.Finish(() => Instance.Show(answer)),
            static problem => WaitingPopup.Instance.FinishWithError(problem)
        );
    }

    void Show(ReadFullClanInfoResponse data)
    {
        ClanInfo clan = data.Clan;
        EmblemImage.Sprite = ClanScreen.GetEmblemSprite(clan.Emblem);
        NameText.Value = Text.Escape(clan.Name);
        DescriptionText.Value = Text.Escape(ClanTexts.GetMotto(clan));
        LeaderText.Value = Localize("clan_leader", Text.Escape(data.LeaderName), data.ClanRank);
        PointsText.Value = FormatNumber(clan.Points);
        MemberCountText.Value = $"{clan.MemberCount}/{clan.MaxMemberCount}";
        TermsText.Value = string.Join('\n', ClanTexts.GetTerms(clan));
        PlayerCardPlace cardPlace = clan.Id == data.OwnClanId ? PlayerCardPlace.OwnClan : PlayerCardPlace.OtherClan;
        shownRows.Fill(
            MemberContainer,
            [.. data.Members.Select(ClanScreen.CreateMemberEntry).Select(entry => entry with { CardPlace = cardPlace })]
        );
        ShowAction(ClanActions.FindAction(clan, data.OwnClanId, data.HasAskedToJoin));
        ShowOnTop();
    }

    void ShowAction(RowAction? action)
    {
        ActionButton.GameObject.SetActive(action != null);
        if (action == null)
            return;
        ActionButton.Dim(action.IsDimmed);
        ActionButton.GameObject.Get<Text>()!.Key = action.LabelKey;
        // The button ignores rapid clicks. Otherwise, they could open another card from the list below this one, and
        // press the same button there.
        ActionButton.GuardedAction = action.LabelKey;
        // A dimmed button only tells the player what is missing, so the card stays open.
        ActionButton.Clicked.SetOnlyListener(action.IsDimmed ? action.OnClick : () => Hide(action.OnClick));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
