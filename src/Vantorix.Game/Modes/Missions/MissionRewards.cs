namespace Vantorix.Game;

/// <summary>
/// The rewards of missions: a prize for the first win of each step, and gold for every other win. The lists contain one
/// entry for each mission of a kind.
/// </summary>
public static class MissionRewards
{
    static readonly Prize[] ShipPrizes =
    [
        new(RewardType.Gold, 2000),
        new(RewardType.Gold, 3000),
        new(RewardType.Gold, 4000),
        new(RewardType.NormalChest, 1),
        new(RewardType.Crystal, 1),
        new(RewardType.NormalChest, 2),
        new(RewardType.Crystal, 2),
        new(RewardType.EpicChest, 1),
        new(RewardType.Crystal, 3),
        new(RewardType.EpicChest, 2),
    ];

    static readonly Prize[] SkinPrizes =
    [
        new(RewardType.Gold, 3000),
        new(RewardType.Gold, 4000),
        new(RewardType.NormalChest, 1),
        new(RewardType.Crystal, 1),
        new(RewardType.NormalChest, 2),
        new(RewardType.Crystal, 2),
        new(RewardType.EpicChest, 1),
        new(RewardType.Crystal, 3),
        new(RewardType.EpicChest, 2),
        new(RewardType.EpicChest, 3),
    ];

    /// <summary>For the last step of a drone mission. The other steps pay gold.</summary>
    static readonly Prize[] DronePrizes =
    [
        new(RewardType.Crystal, 1),
        new(RewardType.Crystal, 2),
        new(RewardType.NormalChest, 1),
        new(RewardType.Crystal, 3),
        new(RewardType.Crystal, 4),
        new(RewardType.NormalChest, 2),
        new(RewardType.EpicChest, 1),
        new(RewardType.EpicChest, 2),
        new(RewardType.EpicChest, 2),
        new(RewardType.EpicChest, 2),
    ];

    /// <summary>For the first step of a drone mission. Each further step pays one ticket more.</summary>
    static readonly int[] DroneTickets = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3];

    static readonly int[] ShipReplayGold = [150, 210, 270, 330, 390, 450, 510, 540, 570, 600];
    static readonly int[] SkinReplayGold = [220, 310, 400, 490, 580, 670, 760, 810, 850, 900];

    /// <summary>
    /// Returns the rewards of the next win. The first win of each step of a drone mission also pays tickets.
    /// </summary>
    public static Prize[] GetNextPrizes(Mission mission)
    {
        if (mission.Kind != MissionKind.Drone || mission.IsPassed)
            return [GetMainPrize(mission)];
        int tickets = DroneTickets[mission.Number - 1] + mission.Step - 1;
        return [GetMainPrize(mission), new(RewardType.DroneTicket, tickets)];
    }

    /// <summary>
    /// Returns the main reward. Before the last step of a drone mission, this is gold, which grows with the number of
    /// the mission and with the step.
    /// </summary>
    static Prize GetMainPrize(Mission mission)
    {
        int index = mission.Number - 1;
        return mission switch
        {
            { IsPassed: true } => new(RewardType.Gold, GetReplayGold(mission)),
            { Kind: MissionKind.Ship } => ShipPrizes[index],
            { Kind: MissionKind.Skin } => SkinPrizes[index],
            { Kind: MissionKind.Drone, Step: Mission.DroneStepCount } => DronePrizes[index],
            _ => new(RewardType.Gold, 1000 * (mission.Number + 1) * mission.Step),
        };
    }

    /// <summary>Returns the gold for winning a mission again after all its steps are passed.</summary>
    static int GetReplayGold(Mission mission) =>
        mission.Kind switch
        {
            MissionKind.Ship => ShipReplayGold[mission.Number - 1],
            MissionKind.Skin => SkinReplayGold[mission.Number - 1],
            _ => 100 * mission.Number + 500 * mission.Step,
        };

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; everything else appears among the items found in the
    /// battle.
    /// </summary>
    public static int GrantWinRewards(Mission mission)
    {
        Prize[] prizes = GetNextPrizes(mission);
        TransactionSource source =
            mission.Kind == MissionKind.Drone ? TransactionSource.DroneMission : TransactionSource.SpecialMode;
        RewardList rewards = new();
        foreach (Prize prize in prizes)
            rewards.Grant(prize.Id, prize.Amount, source);
        if (!mission.IsPassed)
        {
            if (ProfileChangeLog.IsEnabled)
                Report(ProfileChangeLog.Instance, mission, rewards.BindingToken);
            RecordWin(mission);
            SaveData.Save();
        }
        ShowFoundItems(rewards);
        return prizes[0].Id == RewardType.Gold ? prizes[0].Amount : 0;
    }

    static void ShowFoundItems(RewardList rewards)
    {
        for (int i = 0; i < rewards.Ids.Count; i++)
        {
            RewardType id = (RewardType)rewards.Ids[i];
            if (id != RewardType.Gold)
                BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(id, rewards.Amounts[i]));
        }
    }

    static void Report(ProfileChangeLog log, Mission mission, string token)
    {
        const int SkinMission = 0;
        const int ShipMission = 1;
        if (mission.Kind == MissionKind.Drone)
            log.LogDroneMissionReward(mission.Number, mission.Step, token);
        else
            log.LogMissionReward(mission.Kind == MissionKind.Ship ? ShipMission : SkinMission, mission.Number, token);
    }

    static void RecordWin(Mission mission)
    {
        switch (mission.Kind)
        {
            case MissionKind.Ship:
                CampaignRecords.PassShipMission(mission.Number);
                break;
            case MissionKind.Skin:
                CampaignRecords.PassSkinMission(mission.Number);
                break;
            default:
                CampaignRecords.SetDroneMissionSteps(mission.Number, mission.Step, report: true);
                break;
        }
    }
}
