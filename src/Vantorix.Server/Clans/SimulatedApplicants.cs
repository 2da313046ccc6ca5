namespace Vantorix.Server;

/// <summary>
/// Lets simulated players ask to join clans of real ones: two soon after the clan was created, then one or two a day,
/// up to a dozen.
/// </summary>
public sealed class SimulatedApplicants(
    Store store,
    ClanBook book,
    SimulatedPlayers simulatedPlayers,
    SimulatedClanChat simulatedChat
)
{
    const int MaxSimulatedMembers = 12;
    const int MaxWaiting = 4;
    const int EarlyApplicants = 2;
    const long Minute = 60_000;
    const long Hour = 60 * Minute;

    public void AddDueRequests(Clan clan, ClanMate leader)
    {
        bool hasChanged = clan.nextAsking == 0 || clan.nextAsking - book.Now > 24 * Hour;
        if (hasChanged)
            clan.nextAsking = book.Now + Minute;
        while (book.Now >= clan.nextAsking)
        {
            int simulatedCount = clan.members.Concat(clan.asking).Count(SimulatedPlayer.IsSimulated);
            bool isWanted =
                simulatedCount < MaxSimulatedMembers
                && clan.asking.Count(SimulatedPlayer.IsSimulated) < MaxWaiting
                && clan.members.Count + clan.asking.Count < clan.info.maxSize;
            if (isWanted && FindApplicant(clan, leader) is { } applicant)
                Ask(clan, applicant);
            else
                clan.nextAsking = book.Now;
            double chance = simulatedPlayers.All[simulatedCount].Chance("asks", clan.info.clanId);
            clan.nextAsking += simulatedCount < EarlyApplicants - 1 ? Minute : (long)(Hour * (12 + 12 * chance));
            hasChanged = true;
        }
        if (hasChanged)
            book.Put(clan);
    }

    /// <summary>
    /// Finds a simulated player without a clan who is about as strong as the leader, and can pay the fee.
    /// </summary>
    SimulatedPlayer? FindApplicant(Clan clan, ClanMate leader)
    {
        int level = store.Find<UserScore>(leader.member.userId)?.c ?? 1;
        return simulatedPlayers
            .Near(level, simulatedPlayers.All.Count, "clan" + clan.info.clanId)
            .FirstOrDefault(player =>
                player.Card.c >= clan.info.reqLevel
                && clan.info.joinFee <= ClanRules.MostGold * player.Skill
                && !clan.refused.Contains(player.Id)
                && book.GetMate(player.Id) is { member.clanId: 0, asked.Count: 0 }
            );
    }

    void Ask(Clan clan, SimulatedPlayer player)
    {
        ClanMate mate = book.GetMate(player.Id);
        if (mate.member.name == "")
            mate = ClanBook.MateOf(player);
        mate.asked[clan.info.clanId] = book.Now;
        mate.fees[clan.info.clanId] = clan.info.joinFee;
        clan.asking.Add(player.Id);
        book.Put(mate);
    }

    /// <summary>A simulated newcomer says hello in the chat; a real one is greeted.</summary>
    public void Welcome(Clan clan, ClanMate newcomer)
    {
        if (SimulatedPlayer.IsSimulated(newcomer.member.userId))
            simulatedChat.SendComment(clan, newcomer.member, "hello");
        else
            simulatedChat.Greet(clan);
    }

    /// <summary>A simulated player who was rejected or removed does not ask this clan again.</summary>
    public static void RememberRejection(Clan clan, string id)
    {
        if (SimulatedPlayer.IsSimulated(id))
            clan.refused.Add(id);
    }
}
