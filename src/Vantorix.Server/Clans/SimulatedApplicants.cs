namespace Vantorix.Server;

/// <summary>
/// Lets simulated players ask to join clans of real ones: two soon after the clan was created, then one or two a day,
/// up to a dozen.
/// </summary>
public sealed class SimulatedApplicants(
    Store store,
    ClanRegistry clans,
    SimulatedPlayers simulatedPlayers,
    SimulatedClanChat simulatedChat
)
{
    const int MaxSimulatedMembers = 12;
    const int MaxWaiting = 4;
    const int EarlyApplicants = 2;
    const long Minute = 60_000;
    const long Hour = 60 * Minute;

    /// <summary>Adds all requests to join since this was last called.</summary>
    public void AddDueRequests(Clan clan, ClanMateRecord leader)
    {
        // A time more than a day ahead was set while the clock was wrong.
        bool hasChanged = clan.NextSimulatedRequestTime == 0 || clan.NextSimulatedRequestTime - clans.Now > 24 * Hour;
        if (hasChanged)
            clan.NextSimulatedRequestTime = clans.Now + Minute;
        while (clans.Now >= clan.NextSimulatedRequestTime)
        {
            int simulatedCount = clan.MemberIds.Concat(clan.ApplicantIds).Count(SimulatedPlayer.IsSimulated);
            bool isWanted =
                simulatedCount < MaxSimulatedMembers
                && clan.ApplicantIds.Count(SimulatedPlayer.IsSimulated) < MaxWaiting
                && clan.MemberIds.Count + clan.ApplicantIds.Count < clan.Info.MaxMemberCount;
            if (isWanted && FindApplicant(clan, leader) is { } applicant)
                AskToJoin(clan, applicant);
            else
                clan.NextSimulatedRequestTime = clans.Now;
            // The early ones follow each other quickly, all others after 12 to 24 hours.
            bool isNextEarly = simulatedCount < EarlyApplicants - 1;
            double random = simulatedPlayers.All[simulatedCount].StableRandom("asks", clan.Info.Id);
            clan.NextSimulatedRequestTime += isNextEarly ? Minute : (long)(Hour * (12 + 12 * random));
            hasChanged = true;
        }
        if (hasChanged)
            clans.Put(clan);
    }

    /// <summary>
    /// Finds a simulated player without a clan who is about as strong as the leader, and can pay the fee.
    /// </summary>
    SimulatedPlayer? FindApplicant(Clan clan, ClanMateRecord leader)
    {
        int level = store.Find<PlayerScore>(leader.Member.UserId)?.CampaignLevel ?? 1;
        return simulatedPlayers
            .Near(level, simulatedPlayers.All.Count, "clan" + clan.Info.Id)
            .FirstOrDefault(player =>
                player.Card.CampaignLevel >= clan.Info.RequiredLevel
                && clan.Info.JoinFee <= ClanRules.MaxDonatedGold * player.Skill
                && !clan.RejectedSimulatedIds.Contains(player.Id)
                && clans.GetMate(player.Id) is { Member.ClanId: 0, JoinRequestTimesByClan.Count: 0 }
            );
    }

    void AskToJoin(Clan clan, SimulatedPlayer player)
    {
        ClanMateRecord mate = clans.GetMate(player.Id);
        if (mate.Member.Name == "")
            mate = ClanRegistry.CreateSimulatedMate(player);
        mate.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
        mate.PaidFeesByClan[clan.Info.Id] = clan.Info.JoinFee;
        clan.ApplicantIds.Add(player.Id);
        clans.Put(mate);
    }

    /// <summary>A simulated newcomer says hello in the chat; a real one is greeted.</summary>
    public void Welcome(Clan clan, ClanMateRecord newcomer)
    {
        if (SimulatedPlayer.IsSimulated(newcomer.Member.UserId))
            simulatedChat.SendComment(clan, newcomer.Member, "hello");
        else
            simulatedChat.Greet(clan);
    }

    /// <summary>A simulated player who was rejected or removed does not ask this clan again.</summary>
    public static void RememberRejection(Clan clan, string id)
    {
        if (SimulatedPlayer.IsSimulated(id))
            clan.RejectedSimulatedIds.Add(id);
    }
}
