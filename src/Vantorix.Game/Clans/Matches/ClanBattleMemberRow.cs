/*
 * Fills one row with a clan member's picture, name, state and combat power, and decides whether
 * the player can invite that member to a fight. Show sets everything anew on each call, including
 * the click listeners, so a row can be used again for another member.
 */
namespace Vantorix.Game;

/// <summary>A member of either clan in a clan battle.</summary>
public sealed class ClanBattleMemberRow : Component
{
    static readonly Color ReadyColor = Color.FromHex("#58E07A");
    static readonly Color OnlineColor = Color.FromHex("#FFC24A");
    static readonly Color CannotFightColor = Color.FromHex("#FF6A5A");
    static readonly Color BusyOrOfflineColor = Color.FromHex("#8894B4");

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
        // The two states form one pattern, so fights must be left for either of them: with 0 left,
        // even a Ready member cannot be invited.
        bool canInvite = fightsLeft > 0 && member.State is ClanMemberState.Ready or ClanMemberState.Online;
        AvatarImage.Sprite = Avatars.GetPicture(member.Avatar);
        this.ShowName(NameText, RankingRow.GetDisplayName(member.Name));
        StateText.Value = $"{Localize("clan_battle_member_" + member.State)} · {FormatNumber(member.CombatPower)}";
        StateDot.Color = StateText.Color = member.State switch
        {
            ClanMemberState.Ready => ReadyColor,
            ClanMemberState.Online => OnlineColor,
            ClanMemberState.CannotFight => CannotFightColor,
            _ => BusyOrOfflineColor,
        };
        Group.Alpha = member.State == ClanMemberState.Offline ? 0.6f : 1;
        FightButton.GameObject.SetActive(canInvite);
        // The button stays visible but dimmed if the stake cannot be paid.
        FightButton.Dim(!OwnClanBattle.CanPayStake(fightsLeft));
        FightButton.Clicked.SetOnlyListener(invite);
        // A click beside the button also invites; only when no invitation is possible does it open
        // the player's card.
        this.OpenOnClick(canInvite ? invite : () => PlayerCardLoader.OpenCard(member.PlayerId, cardPlace));
    }
}
