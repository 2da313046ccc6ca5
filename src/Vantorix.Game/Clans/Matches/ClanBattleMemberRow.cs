namespace Vantorix.Game;

/// <summary>A member of either clan in a clan battle.</summary>
public sealed class ClanBattleMemberRow : Component
{
    static readonly Color ReadyColor = Color.FromHex("#58E07A");

    /// <summary>For members who are not in the lobby, but elsewhere in the game.</summary>
    static readonly Color OnlineColor = Color.FromHex("#FFC24A");
    static readonly Color CannotFightColor = Color.FromHex("#FF6A5A");
    static readonly Color UnavailableColor = Color.FromHex("#8894B4");

    public Image AvatarImage = null!;
    public Image StateDot = null!;
    public Text NameText = null!;
    public Text StateText = null!;
    public Button FightButton = null!;
    public ControlGroup Group = null!;

    /// <param name="fightsLeft">
    /// Fights that the player has left; 0 for members of the own clan, who cannot be invited.
    /// </param>
    public void Show(ClanLobbyMember member, PlayerCardPlace cardPlace, int fightsLeft, Action invite)
    {
        bool canFight = fightsLeft > 0 && member.State is ClanMemberState.Ready or ClanMemberState.Online;
        AvatarImage.Sprite = Avatars.GetPicture(member.Avatar);
        this.ShowName(NameText, RankingRow.GetDisplayName(member.Name));
        StateText.Value = $"{Localize("clan_battle_member_" + member.State)} · {FormatNumber(member.CombatPower)}";
        StateDot.Color = StateText.Color = member.State switch
        {
            ClanMemberState.Ready => ReadyColor,
            ClanMemberState.Online => OnlineColor,
            ClanMemberState.CannotFight => CannotFightColor,
            _ => UnavailableColor,
        };
        Group.Alpha = member.State == ClanMemberState.Offline ? 0.6f : 1;
        FightButton.GameObject.SetActive(canFight);
        FightButton.Dim(!OwnClanBattle.CanPayStake(fightsLeft));
        FightButton.Clicked.SetOnlyListener(invite);
        this.OpenOnClick(canFight ? invite : () => PlayerCardLoader.OpenCard(member.PlayerId, cardPlace));
    }
}

/// <summary>A finished fight and its winner.</summary>
public sealed class ClanFightRow : Component
{
    static readonly Color WonColor = Color.FromHex("#8DF2AE");
    static readonly Color LostColor = Color.FromHex("#FF9A9A");

    public Image OwnAvatar = null!;
    public Image OpponentAvatar = null!;
    public Text OwnNameText = null!;
    public Text OpponentNameText = null!;
    public Text ScoreText = null!;

    public void Show(ClanBattleFight fight)
    {
        OwnAvatar.Sprite = Avatars.GetPicture(fight.Avatar);
        OpponentAvatar.Sprite = Avatars.GetPicture(fight.OpponentAvatar);
        OwnNameText.Value = RankingRow.GetDisplayName(fight.Name);
        OpponentNameText.Value = RankingRow.GetDisplayName(fight.OpponentName);
        ScoreText.Value = fight.HasWon ? "1 : 0" : "0 : 1";
        ScoreText.Color = fight.HasWon ? WonColor : LostColor;
        OwnAvatar.OpenOnClick(fight.PlayerId, PlayerCardPlace.OwnClan);
        OpponentAvatar.OpenOnClick(fight.OpponentPlayerId, PlayerCardPlace.OtherClan);
    }
}
