namespace Vantorix.Game;

/// <summary>The rewards of missions: a prize for the first win of each step, and gold for every other win.</summary>
public static class MissionRewards
{
    static readonly Prize[] ShipPrizes =
    [
        new(TypeRewardAll.GOLD, 2000),
        new(TypeRewardAll.GOLD, 3000),
        new(TypeRewardAll.GOLD, 4000),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.NORMAL_CHEST, 2),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.CRYSTAL, 3),
        new(TypeRewardAll.EPIC_CHEST, 2),
    ];

    static readonly Prize[] SkinPrizes =
    [
        new(TypeRewardAll.GOLD, 3000),
        new(TypeRewardAll.GOLD, 4000),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.NORMAL_CHEST, 2),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.CRYSTAL, 3),
        new(TypeRewardAll.EPIC_CHEST, 2),
        new(TypeRewardAll.EPIC_CHEST, 3),
    ];

    /// <summary>For the last step of a drone mission. The other steps pay gold.</summary>
    static readonly Prize[] DronePrizes =
    [
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.CRYSTAL, 3),
        new(TypeRewardAll.CRYSTAL, 4),
        new(TypeRewardAll.NORMAL_CHEST, 2),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.EPIC_CHEST, 2),
        new(TypeRewardAll.EPIC_CHEST, 2),
        new(TypeRewardAll.EPIC_CHEST, 2),
    ];

    static readonly int[] DroneTickets = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3];
    static readonly int[] ShipReplayGold = [150, 210, 270, 330, 390, 450, 510, 540, 570, 600];
    static readonly int[] SkinReplayGold = [220, 310, 400, 490, 580, 670, 760, 810, 850, 900];

    /// <summary>
    /// Returns the rewards of the next win. The first win of each step of a drone mission also pays tickets.
    /// </summary>
    public static Prize[] Next(Mission mission) =>
        mission is { Kind: MissionKind.Drone, IsPassed: false }
            ? [PrizeOf(mission), new(TypeRewardAll.TICKET_MINISHIP, DroneTickets[mission.Number - 1] + mission.Step)]
            : [PrizeOf(mission)];

    static Prize PrizeOf(Mission mission)
    {
        int index = mission.Number - 1;
        return mission switch
        {
            { IsPassed: true } => new(TypeRewardAll.GOLD, ReplayGold(mission)),
            { Kind: MissionKind.Ship } => ShipPrizes[index],
            { Kind: MissionKind.Skin } => SkinPrizes[index],
            { Step: Mission.DroneStepCount - 1 } => DronePrizes[index],
            _ => new(TypeRewardAll.GOLD, 1000 * (mission.Number + 1) * (mission.Step + 1)),
        };
    }

    static int ReplayGold(Mission mission) =>
        mission.Kind switch
        {
            MissionKind.Ship => ShipReplayGold[mission.Number - 1],
            MissionKind.Skin => SkinReplayGold[mission.Number - 1],
            _ => 500 + 100 * mission.Number + 500 * mission.Step,
        };

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; everything else appears among the items found in the
    /// battle.
    /// </summary>
    public static int PayWin(Mission mission)
    {
        Prize[] prizes = Next(mission);
        TransactionSource source =
            mission.Kind == MissionKind.Drone ? TransactionSource.DroneMission : TransactionSource.SpecialMode;
        RewardList paid = new();
        foreach (Prize prize in prizes)
            paid.Grant(prize.Id, prize.Amount, source);
        if (!mission.IsPassed)
        {
            if (UpdateProfileBehaviour.ENABLED)
                Report(UpdateProfileBehaviour.instance, mission, paid.BindingToken);
            Record(mission);
            MGEncryptedData.Save(false);
        }
        for (int i = 0; i < paid.Ids.Count; i++)
        {
            if (paid.Ids[i] != (int)TypeRewardAll.GOLD)
                UIGameplay.instance?.foundInBattle.AddRange(
                    Enumerable.Repeat((TypeRewardAll)paid.Ids[i], paid.Amounts[i])
                );
        }
        return prizes[0].Id == TypeRewardAll.GOLD ? prizes[0].Amount : 0;
    }

    static void Report(UpdateProfileBehaviour log, Mission mission, string token)
    {
        if (mission.Kind == MissionKind.Drone)
            log.OnClaimDroneSpecial(mission.Number, mission.Step, token);
        else
            log.OnClaimSpecialMode(mission.Kind == MissionKind.Ship ? 1 : 0, mission.Number, token);
    }

    static void Record(Mission mission)
    {
        switch (mission.Kind)
        {
            case MissionKind.Ship:
                ItemManager.SetPassLevelSpecial(mission.Number, true);
                break;
            case MissionKind.Skin:
                ItemManager.SetPassSkinSpecial(mission.Number, true);
                break;
            default:
                ItemManager.SetPassDroneSpecial(mission.Number, mission.Step + 1, true);
                break;
        }
    }
}
