namespace Vantorix.Server;

/// <summary>
/// The members of both clans, as the lobby lists them: who can be invited to a fight, and what the others do.
/// </summary>
sealed partial class ClanLobby
{
    /// <summary>
    /// Returns the members of the other clan, those who can be invited first. While none of them is ready, its helpers
    /// are listed, too. These are simulated players from neither clan, see <see cref="ClanBattle.Side.HelperIds"/>.
    /// </summary>
    /// <param name="clanId">The clan that looks for opponents.</param>
    List<ClanLobbyMember> GetOpponents(ClanBattle battle, int clanId)
    {
        int opponentClan = battle.Sides[1 - battle.FindSideIndex(clanId)].ClanId;
        ClanLobbyMember[] members = GetMembers(battle, opponentClan);
        if (Array.Exists(members, static member => member.State == ClanMemberState.Ready))
            return [.. members];
        IEnumerable<ClanLobbyMember> helpers = battles
            .GetAvailableHelpers(battle, opponentClan)
            .Where(helper => !invitations.Exists(open => open.Has(helper.Id)))
            .Select(static helper => new ClanLobbyMember(
                helper.Id,
                helper.Name,
                helper.Card.Avatar,
                helper.Card.CombatPower,
                ClanMemberState.Ready
            ));
        // Members who are online elsewhere in the game come before the helpers, and all others after them.
        return
        [
            .. members.Where(static member => member.State == ClanMemberState.Online),
            .. helpers,
            .. members.Where(static member => member.State != ClanMemberState.Online),
        ];
    }

    /// <summary>
    /// Returns the members of a clan, those who are ready first. Empty if the clan no longer exists; its helpers still
    /// fight.
    /// </summary>
    ClanLobbyMember[] GetMembers(ClanBattle battle, int clanId)
    {
        IEnumerable<ClanPlayer> records = clans.Find(clanId) is { } found ? clans.UpdateAndGetMembers(found) : [];
        HashSet<string> onlineSimulated = battles.GetOnlineSimulatedMembers(battle, clanId);
        return
        [
            .. records
                .Select(static record => record.Member)
                .Select(member => new ClanLobbyMember(
                    member.PlayerId,
                    member.Name,
                    member.Avatar,
                    GetCombatPower(member.PlayerId),
                    GetState(battle, member.PlayerId, onlineSimulated)
                ))
                .OrderBy(static member =>
                    member.State switch
                    {
                        ClanMemberState.Ready => 0,
                        ClanMemberState.Online => 1,
                        ClanMemberState.Busy => 2,
                        ClanMemberState.CannotFight => 3,
                        _ => 4,
                    }
                )
                .ThenByDescending(static member => member.CombatPower),
        ];
    }

    int GetCombatPower(string id) =>
        battles.FindSimulatedPlayer(id)?.Card.CombatPower ?? store.Find<PlayerCard>(id)?.CombatPower ?? 0;

    /// <param name="onlineSimulated">Simulated members of his clan who are online and can fight.</param>
    ClanMemberState GetState(ClanBattle battle, string id, HashSet<string> onlineSimulated)
    {
        LobbyPlayer? player = players.GetValueOrDefault(id);
        if (battles.IsFighting(id) || invitations.Exists(open => open.Has(id)))
            return ClanMemberState.Busy;
        if (battles.GetFightsLeft(battle, id) <= 0 || player is { CanPay: false })
            return ClanMemberState.CannotFight;
        if (player?.BattleId == battle.Id || onlineSimulated.Contains(id))
            return ClanMemberState.Ready;
        return presence.IsOnline(id) ? ClanMemberState.Online : ClanMemberState.Offline;
    }
}
