namespace Vantorix.Game;

/// <summary>
/// What the other clients must know about this player's attacks. It is sent with the player's progress, and <see
/// cref="MatchAttacks"/> reads it there.
/// </summary>
public sealed class OwnAttacks : Component
{
    /// <summary>Seconds for which the attack of a wing or a drone is announced, so that no client misses it.</summary>
    const double AnnouncementSeconds = 4;

    int announcedWing;
    int announcedDrone;
    double wingAnnouncedUntil;
    double droneAnnouncedUntil;

    // The match skill that an expert item has lent to the ship. It is drawn again for each new ship.
    int lentShip;
    int lentSkill = MatchSkill.None;

    double PhaseSeconds => Get<MatchFlow>()!.PhaseSeconds;

    /// <summary>Number of the wings that are attacking; 0 for none.</summary>
    internal int Wing => PhaseSeconds < wingAnnouncedUntil ? announcedWing : 0;

    /// <summary>The attacking drone, as encoded by <see cref="OpponentDroneAttack"/>; 0 for none.</summary>
    internal int Drone => PhaseSeconds < droneAnnouncedUntil ? announcedDrone : 0;

    /// <summary>Removes the attacks of an earlier match.</summary>
    internal void Clear()
    {
        wingAnnouncedUntil = 0;
        droneAnnouncedUntil = 0;
    }

    public void AnnounceWing(int number)
    {
        announcedWing = number;
        wingAnnouncedUntil = PhaseSeconds + AnnouncementSeconds;
    }

    public void AnnounceDrone(int number, int skin)
    {
        announcedDrone = OpponentDroneAttack.Encode(number, skin);
        droneAnnouncedUntil = PhaseSeconds + AnnouncementSeconds;
    }

    internal MatchProgress AddTo(MatchProgress progress) =>
        progress with
        {
            Skill = GetSkill(progress.Ship, progress.Skin),
            EvolveLevel = PlayerHangar.GetEvolveStage(progress.Ship),
            IsSkillFrequent = BattlePilots.HasSquad(PilotSquad.Sniper),
            Wing = Wing,
            Drone = Drone,
            IsGoldenGaugeFull = BattleScreen.Instance?.GoldenForm.IsActive == true,
            Costume = Costumes.GetEquippedCostume(progress.Ship),
        };

    /// <summary>
    /// Returns the <see cref="MatchSkill"/> of the ship. If an expert item lends it a second one, that of third skins
    /// counts.
    /// </summary>
    int GetSkill(int ship, int skin)
    {
        if (ship != lentShip)
        {
            lentShip = ship;
            lentSkill = MatchSkill.FindLentSkill(ship, RollLending);
        }
        int ownSkill = MatchSkill.Of(ship, skin);
        if (ownSkill == MatchSkill.None)
            return lentSkill;
        return lentSkill == MatchSkill.OfThirdSkin ? lentSkill : ownSkill;
    }

    /// <summary>Draws whether an expert item lends its skill. Rarer items have a higher chance.</summary>
    static bool RollLending(ExpertItemId id) => GameRandom.Range(0f, 100) < Inventory.GetEquippedChancePercent(id);
}
