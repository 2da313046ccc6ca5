namespace Vantorix.Game;

/// <summary>
/// Chooses the ship for a battle, and gives it what it starts with: weapon power, an extra life, and the drone of a
/// mission or a trial.
/// </summary>
static class StartingShip
{
    const int SuperLeaguePower = 6;
    const int PowerUpsForMiniBosses = 4;
    const int PowerUpsForSurvival = 2;
    const int MaxPowerUpsFromTalent = 4;

    public static void Prepare(PlayerShip ship, BattleManager battle)
    {
        Choose(ship, battle);
        bool isShipFixed =
            battle.Mode.IsBossCampaign
            || battle.Mode.IsTwoPlayerMatch
            || battle.Mode.IsFourPlayerMatch
            || battle.Mode.IsEvent;
        if (isShipFixed)
            ship.ChangeShip(ship.Controller.CurrentShip);
        else
            SwitchToChosenShip(ship);
        SetUpExtraLife(ship, battle);
        ApplyPower(ship.Controller, battle);
        ship.Bodies.FindSkinController(ship.Bodies.ShownShip)?.ResumeAnimation();
        if (CurrentBattle.IsSuperLeagueMatch)
        {
            ship.Controller.Power.CollectedLevel = SuperLeaguePower;
            ship.Controller.Power.Level = SuperLeaguePower;
        }
        if (MatchRecords.IsRandomShipMatch())
            ship.ChangeShip(MatchRecords.RandomShip);
    }

    static void Choose(PlayerShip ship, BattleManager battle)
    {
        if (battle.Mode.IsSurvival)
        {
            ActiveBoosters.HasExtraLife = false;
            BattleEquipment.StartShip = 1;
            SurvivalGifts.ResetLooks();
        }
        if (CurrentMission.IsRunning)
            ChooseMissionShip(ship);
        else if (BattleManager.Instance.Mode.IsTrial && CurrentTrial.Ship != 0)
            BattleEquipment.StartShip = CurrentTrial.Ship;
        else if (RetryGift.Ship > 0)
            RetryGift.UseShip();
    }

    static void ChooseMissionShip(PlayerShip ship)
    {
        if (CurrentMission.IsForDrone)
        {
            ship.BorrowedDrone.ShowForMission();
            BattleEquipment.StartShip = CurrentMission.DroneMissionNumber;
            return;
        }
        if (!CurrentMission.IsForSkin)
            SurvivalGifts.ResetSkins();
        BattleEquipment.StartShip = CurrentMission.Number;
    }

    static void SwitchToChosenShip(PlayerShip ship)
    {
        // Starting with any ship but the first counts as using a booster, except in a trial.
        if (BattleEquipment.StartShip != 1 && CurrentBattle.Level != 0)
            CountBoosterUse();
        ship.Controller.SetShipAndLimitPower(BattleEquipment.StartShip);
        ship.ChangeShip(BattleEquipment.StartShip);
        ship.BorrowedDrone.ShowForTrial();
        BattleEquipment.StartShip = 1;
    }

    static void SetUpExtraLife(PlayerShip ship, BattleManager battle)
    {
        if (!ActiveBoosters.HasExtraLife)
            return;
        bool isForbidden =
            battle.Mode.IsTwoPlayerMatch
            || battle.Mode.IsFourPlayerMatch
            || battle.Mode.IsBossCampaign
            || battle.Mode.IsEvent
            || CurrentMission.IsForDrone;
        if (isForbidden)
        {
            ActiveBoosters.HasExtraLife = false;
            return;
        }
        ship.SafeZone.ShowExtraLife();
        CountBoosterUse();
    }

    static void CountBoosterUse()
    {
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    static void ApplyPower(PlayerController controller, BattleManager battle)
    {
        // All ships look alike at power 1, so a trial starts at full power.
        if (BattleManager.Instance.Mode.IsTrial)
        {
            controller.Power.Raise(WeaponPower.MaxLevel);
            return;
        }
        // A race offers power only as one of several gifts. Those who take others first must still be able to advance.
        if (battle.Mode.IsSurvival)
            controller.Power.Raise(PowerUpsForSurvival);
        bool startsEqual = CurrentBattle.IsSuperLeagueMatch || battle.Mode.IsBossCampaign || battle.Mode.IsSurvival;
        int talentPowerUps = Math.Clamp((int)Talent.Of(TalentId.PowerUp).Bonus - 1, 0, MaxPowerUpsFromTalent);
        controller.Power.Raise(startsEqual ? 0 : talentPowerUps);
        // No wave comes before the first mini-boss, so there are no power pickups until then.
        if (battle.Mode.IsMiniBossMode)
            controller.Power.Raise(PowerUpsForMiniBosses);
        if (BattlePilots.HasSquad(PilotSquad.Ranger) && controller.Power.Level <= 3)
            controller.Power.Raise(1);
    }
}
