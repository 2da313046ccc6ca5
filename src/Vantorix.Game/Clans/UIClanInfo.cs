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

    static void Visit(ReadFullClanInfoRequest wanted)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UIWaiting.Instance.Show();
        GameRequests.SendClanRequest(
            wanted,
            answer => UIWaiting.Instance.Hide(() => Instance.Show(answer)),
            static problem => UIWaiting.Instance.Hide(problem)
        );
    }

    void Show(ReadFullClanInfoResponse data)
    {
        ClanInfo clan = data.clan;
        clanAvatar.Sprite = ClanHomeManager.Emblem(clan.avatar);
        (clanName.Value, descriptions.Value) = (Text.Escape(clan.name), Text.Escape(ClanTexts.Motto(clan)));
        leader.Value = Localize("clan_leader", Text.Escape(data.leaderName), data.clanRank);
        point.Value = Number(clan.clanPoint);
        member.Value = $"{clan.memberCount}/{clan.maxSize}";
        reqLevel.Value = string.Join('\n', ClanTexts.TermsOf(clan));
        MeetingPlace where = clan.clanId == data.ownClan ? MeetingPlace.OwnClan : MeetingPlace.OtherClan;
        foreach (ClanEntry mate in data.members.Select(ClanHomeManager.EntryOfMember))
            Templates
                .Create("UI/ClanRow", parent: rows.Transform)
                .Get<ClanRow>()!
                .Show(mate with { MeetingPlace = where });
        RowAction? choice = ClanActions.ActionFor(clan, data.ownClan, data.hasAsked);
        btnJoin.GameObject.SetActive(choice != null);
        if (choice != null)
        {
            btnJoin.Dim(choice.IsDim);
            btnJoin.GameObject.Get<Text>()!.Key = choice.Text;
            // Ignore rapid clicks. After this card has closed, they would open another one from the list below and
            // press its button.
            btnJoin.GuardedAction = choice.Text;
            btnJoin.OnClick.Set(choice.IsDim ? choice.Do : () => Hide(choice.Do));
        }
        Show(null, true, null);
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
