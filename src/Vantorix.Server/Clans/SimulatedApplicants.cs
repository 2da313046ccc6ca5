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
    const int MaxWaitingApplicants = 4;

    /// <summary>The first two ask soon after the clan was created.</summary>
    const int EarlyApplicantCount = 2;
    const long Minute = 60_000;
    const long Hour = 60 * Minute;
    const long Day = 24 * Hour;

    /// <summary>Adds all requests to join that have become due since this was last called.</summary>
    public void AddDueRequests(Clan clan, ClanPlayer leader)
    {
        bool isNewClan = clan.NextSimulatedRequestTime == 0;
        // The next request is never more than a day ahead, unless the clock was wrong.
        bool isTimeWrong = clan.NextSimulatedRequestTime - clans.Now > Day;
        bool hasChanged = isNewClan || isTimeWrong;
        if (hasChanged)
            clan.NextSimulatedRequestTime = clans.Now + Minute;
        while (clans.Now >= clan.NextSimulatedRequestTime)
        {
            int simulatedCount = clan.MemberIds.Concat(clan.ApplicantIds).Count(SimulatedPlayer.IsSimulated);
            SimulatedPlayer? applicant = WantsApplicants(clan, simulatedCount) ? FindApplicant(clan, leader) : null;
            if (applicant != null)
                AskToJoin(clan, applicant);
            // If nobody has asked, skip the requests that were missed, so that they do not all come together later.
            long lastRequestTime = applicant != null ? clan.NextSimulatedRequestTime : clans.Now;
            clan.NextSimulatedRequestTime = lastRequestTime + GetNextRequestDelay(clan, simulatedCount);
            hasChanged = true;
        }
        if (hasChanged)
            clans.Put(clan);
    }

    static bool WantsApplicants(Clan clan, int simulatedCount) =>
        simulatedCount < MaxSimulatedMembers
        && clan.ApplicantIds.Count(SimulatedPlayer.IsSimulated) < MaxWaitingApplicants
        && clan.MemberIds.Count + clan.ApplicantIds.Count < clan.Info.MaxMemberCount;

    /// <summary>Returns a minute if the next applicant is still an early one, and 12 to 24 hours otherwise.</summary>
    /// <param name="simulatedCount">
    /// Number of simulated members and applicants before the one who has just asked.
    /// </param>
    long GetNextRequestDelay(Clan clan, int simulatedCount)
    {
        bool isNextEarly = simulatedCount + 1 < EarlyApplicantCount;
        double random = simulatedPlayers.All[simulatedCount].GetStableRandom("asks", clan.Info.Id);
        return isNextEarly ? Minute : (long)(Hour * (12 + 12 * random));
    }

    /// <summary>
    /// Finds a simulated player without a clan who is about as strong as the leader, and can pay the fee.
    /// </summary>
    SimulatedPlayer? FindApplicant(Clan clan, ClanPlayer leader)
    {
        int level = store.Find<PlayerCard>(leader.Id)?.CampaignLevel ?? 1;
        return simulatedPlayers
            .FindNear(level, simulatedPlayers.All.Count, "clan" + clan.Info.Id)
            .FirstOrDefault(player =>
                player.Card.CampaignLevel >= clan.Info.RequiredLevel
                && clan.Info.JoinFee <= ClanRules.MaxDonatedGold * player.Skill
                && !clan.RejectedSimulatedIds.Contains(player.Id)
                && clans.GetPlayer(player.Id) is { Member.ClanId: 0, JoinRequestTimesByClan.Count: 0 }
            );
    }

    void AskToJoin(Clan clan, SimulatedPlayer player)
    {
        ClanPlayer record = clans.GetPlayer(player.Id);
        if (record.Member.Name == "")
            record = ClanRegistry.CreateSimulatedPlayer(player);
        record.JoinRequestTimesByClan[clan.Info.Id] = clans.Now;
        record.PaidFeesByClan[clan.Info.Id] = clan.Info.JoinFee;
        clan.ApplicantIds.Add(player.Id);
        clans.Put(record);
    }

    /// <summary>Lets a simulated newcomer say hello in the chat, or the clan greet a real one.</summary>
    public void Welcome(Clan clan, ClanPlayer newcomer)
    {
        if (newcomer.IsSimulated)
            simulatedChat.SendComment(clan, newcomer.Member, "hello");
        else
            simulatedChat.Greet(clan);
    }

    /// <summary>Makes sure that a simulated player who was rejected or removed does not ask this clan again.</summary>
    public static void RememberRejection(Clan clan, string id)
    {
        if (SimulatedPlayer.IsSimulated(id))
            clan.RejectedSimulatedIds.Add(id);
    }
}
