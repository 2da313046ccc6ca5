/*
 * Fetches a clan from the server and shows it as a card with one row for each member and at most
 * one action button. Both public entry points build a request, by clan or by player, and pass it
 * to the private Visit, which covers the wait. Only a successful answer reaches Show, which fills
 * the card and leaves the button to ShowAction.
 */
namespace Vantorix.Game;

/// <summary>The card of any clan: its description, its terms and its members.</summary>
public sealed class UIClanInfo : SingletonPopup<UIClanInfo>
{
    public Image clanAvatar = null!;
    public Text clanName = null!;
    public Text leader = null!;
    public Text descriptions = null!;
    public Text point = null!;
    public Text member = null!;
    public Text reqLevel = null!;
    public GameObject rows = null!;
    public Button btnJoin = null!;

    public static void Visit(int clan) => Visit(new ReadFullClanInfoRequest { clanId = clan });

    /// <summary>Opens the card of the clan that this player is in.</summary>
    public static void OpenClanOf(string player) => Visit(new ReadFullClanInfoRequest { userId = player });

    static void Visit(ReadFullClanInfoRequest request)
    {
        SoundManager.PlayClick();
        UIWaiting.Instance.Show();
        // The waiting screen is hidden on both outcomes, or it would stay up after a failure. The
        // card opens from its Hide callback.
        GameRequests.SendClanRequest(
            request,
            answer => UIWaiting.Instance.Hide(() => Instance.Show(answer)),
            static problem => UIWaiting.Instance.Hide(problem)
        );
    }

    void Show(ReadFullClanInfoResponse data)
    {
        ClanInfo clan = data.clan;
        clanAvatar.Sprite = ClanHomeManager.Emblem(clan.avatar);
        clanName.Value = Text.Escape(clan.name);
        descriptions.Value = Text.Escape(ClanTexts.Motto(clan));
        leader.Value = Localize("clan_leader", Text.Escape(data.leaderName), data.clanRank);
        point.Value = Number(clan.clanPoint);
        member.Value = $"{clan.memberCount}/{clan.maxSize}";
        reqLevel.Value = string.Join('\n', ClanTexts.TermsOf(clan));
        // The answer names the player's own clan, so the rows can tell whether they are shown
        // inside it or to an outsider.
        MeetingPlace meetingPlace = clan.clanId == data.ownClan ? MeetingPlace.OwnClan : MeetingPlace.OtherClan;
        foreach (ClanEntry entry in data.members.Select(ClanHomeManager.EntryOfMember))
        {
            ClanRow row = Templates.Create("UI/ClanRow", parent: rows.Transform).Get<ClanRow>()!;
            // The place is set on a copy of the entry, because EntryOfMember is given only the
            // member.
            row.Show(entry with { MeetingPlace = meetingPlace });
        }
        ShowAction(ClanActions.ActionFor(clan, data.ownClan, data.hasAsked));
        ShowOnTop();
    }

    void ShowAction(RowAction? action)
    {
        // Without an action the button is hidden and the rest of its setup is skipped.
        btnJoin.GameObject.SetActive(action != null);
        if (action == null)
            return;
        btnJoin.Dim(action.IsDim);
        btnJoin.GameObject.Get<Text>()!.Key = action.Text;
        // Ignore rapid clicks. After this card has closed, they would open another one from the list below and press
        // its button.
        btnJoin.GuardedAction = action.Text;
        // A dimmed action runs with the card still open. Any other is handed to Hide, which closes
        // the card.
        btnJoin.OnClick.Set(action.IsDim ? action.Do : () => Hide(action.Do));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
