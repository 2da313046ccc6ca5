namespace Vantorix.Game;

/// <summary>
/// A member of either clan in a clan battle. Green ones are ready for a fight; amber ones are elsewhere in the game and
/// may be busy.
/// </summary>
public sealed class PvPClanUser : Component
{
    static readonly Color Green = Color.Hex("#58E07A");
    static readonly Color Amber = Color.Hex("#FFC24A");
    static readonly Color Red = Color.Hex("#FF6A5A");
    static readonly Color Grey = Color.Hex("#8894B4");

    public Image face = null!;
    public Image dot = null!;
    public Text txtName = null!;
    public Text txtStatus = null!;
    public Button btnFight = null!;
    public CanvasGroup group = null!;

    /// <param name="turns">
    /// Fights that the player has left; 0 for members of the own clan, who cannot be challenged.
    /// </param>
    public void Show(ClanLobbyMate mate, MeetingPlace meetingPlace, int turns, Action challenge)
    {
        bool canFight = turns > 0 && mate.state is ClanMateState.Ready or ClanMateState.Near;
        face.Sprite = Avatars.Picture(mate.face);
        this.ShowName(txtName, RankingRow.NameOf(mate.name));
        txtStatus.Value = $"{Localize("clan_war_" + mate.state)} · {Number(mate.power)}";
        dot.Color = txtStatus.Color = mate.state switch
        {
            ClanMateState.Ready => Green,
            ClanMateState.Near => Amber,
            ClanMateState.Spent => Red,
            _ => Grey,
        };
        group.Alpha = mate.state == ClanMateState.Away ? 0.6f : 1;
        btnFight.GameObject.SetActive(canFight);
        btnFight.Dim(!ClanMatches.CanPay(turns));
        btnFight.OnClick.Set(challenge);
        this.OpenOnTap(canFight ? challenge : () => ProfileBehaviour.Visit(mate.id, meetingPlace));
    }
}

/// <summary>A finished fight and its winner.</summary>
public sealed class UiHistoryClanPvP : Component
{
    static readonly Color Won = Color.Hex("#8DF2AE");
    static readonly Color Lost = Color.Hex("#FF9A9A");

    public Image avatar = null!;
    public Image opAvatar = null!;
    public Text txtName = null!;
    public Text txtOpName = null!;
    public Text result = null!;

    public void Show(ClanPvPHistory fight)
    {
        avatar.Sprite = Avatars.Picture(fight.avaOff);
        opAvatar.Sprite = Avatars.Picture(fight.opAvaOff);
        txtName.Value = RankingRow.NameOf(fight.name);
        txtOpName.Value = RankingRow.NameOf(fight.opName);
        result.Value = fight.win ? "1 : 0" : "0 : 1";
        result.Color = fight.win ? Won : Lost;
        avatar.OpenOnTap(fight.userId, MeetingPlace.OwnClan);
        opAvatar.OpenOnTap(fight.opUserId, MeetingPlace.OtherClan);
    }
}
