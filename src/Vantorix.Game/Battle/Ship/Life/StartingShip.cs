namespace Vantorix.Game;

/// <summary>Chooses the ship for a battle, and gives it what it starts with: weapon power and an extra life.</summary>
static class StartingShip
{
    const int DefaultShip = 1;
    const int SuperLeaguePower = 6;
    const int MaxPowerUpsFromTalent = 4;

    /// <summary>Ranger pilots only help ships whose power level is not above this one.</summary>
    const int MaxPowerForRangers = 3;

    public static void Prepare(PlayerShip ship, BattleManager battle)
    {
        ShipRules rules = battle.Mode.ShipRules;
        // The gift takes the place of the ship from the loadout, so it has to come first.
        if (rules.CanChange && RetryGift.Ship > 0)
            RetryGift.UseShip();
        if (rules.ComesFromLoadout)
            SwitchToChosenShip(ship, battle);
        else
            ship.ChangeShip(ship.Controller.CurrentShip);
        SetUpExtraLife(ship, rules);
        AddPower(ship.Controller, battle);
        if (CurrentBattle.IsSuperLeagueMatch)
        {
            ship.Controller.Power.CollectedLevel = SuperLeaguePower;
            ship.Controller.Power.Level = SuperLeaguePower;
        }
        // The random ship comes last, so that it takes over the power that the first one has got, whatever its own cap.
        if (MatchRecords.IsRandomShipMatch())
            ship.ChangeShip(MatchRecords.RandomShip);
    }

    static void SwitchToChosenShip(PlayerShip ship, BattleManager battle)
    {
        // Starting with any ship but the first counts as using a booster, except in a trial.
        if (BattleEquipment.StartShip != DefaultShip && !battle.Mode.IsTrial)
            CountBoosterUse();
        ship.ChangeShipAndLimitPower(BattleEquipment.StartShip);
        // The choice is for a single battle.
        BattleEquipment.StartShip = DefaultShip;
    }

    static void SetUpExtraLife(PlayerShip ship, ShipRules rules)
    {
        if (!rules.ComesFromLoadout)
            ActiveBoosters.HasExtraLife = false;
        if (!ActiveBoosters.HasExtraLife)
            return;
        ship.SafeZone.ShowExtraLife();
        CountBoosterUse();
    }

    static void CountBoosterUse()
    {
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    /// <summary>Adds the power that talents and pilots bring, unless the mode has already given full power.</summary>
    static void AddPower(PlayerController controller, BattleManager battle)
    {
        if (controller.Power.IsAtCap)
            return;
        if (battle.Mode.ShipRules.Upgrades == CountedUpgrades.All)
            controller.Power.Raise(Math.Clamp((int)Talent.Of(TalentId.PowerUp).Bonus - 1, 0, MaxPowerUpsFromTalent));
        if (BattlePilots.HasSquad(PilotSquad.Ranger) && controller.Power.Level <= MaxPowerForRangers)
            controller.Power.Raise(1);
    }
}
