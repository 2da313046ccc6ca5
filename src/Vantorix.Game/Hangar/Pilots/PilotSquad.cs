namespace Vantorix.Game;

/// <summary>The squads that three certain pilots can form, with the special skill of each.</summary>
public enum PilotSquad
{
    None = 0,
    Eastern = 1, // A shield at the start of campaign levels.
    Space = 2, // In matches, skills of rivals have no effect at first.
    Magic = 3, // A shield when a boss appears.
    Spirit = 4, // In matches, the first drones of rivals stay away.
    Ranger = 5, // The ship starts with one more power level.
    AirForce = 6, // The first deaths cost no power.
    Sniper = 7, // In matches, attacks reach rivals sooner.
    Raptor = 8, // Another ship can be collected at the start.
    Secret = 9, // Drones at regular intervals.
    Supernova = 10, // In matches, rivals get no drones after some minutes.
    Suicide = 11, // A bomb at the start of campaign levels.
    Mega = 12, // An extra life at the start of campaign levels.
    Beard = 13, // Two drones with every boss.
    Jupiter = 14, // More power after a revive.
    SuperGirl = 15, // The first super mode lasts longer.
    Power = 16, // Another ship can be collected with every boss.
    Snowflake = 17, // Ordinary shots and diving enemies are slower.
    RichMan = 18, // More evolve stones.
    Miracle = 19, // Random pickups at regular intervals.
    BigBoy = 20, // More power at regular intervals.
}
