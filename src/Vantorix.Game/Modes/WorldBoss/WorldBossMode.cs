/*
 * Supplies the shared boss mode with what is particular to the world boss: the boss and damage
 * report from WorldBossConnection, the rules for drops and damage, and extra objects for the
 * level.
 */
namespace Vantorix.Game;

/// <summary>The battle against the world boss.</summary>
sealed class WorldBossMode() : SharedBossMode(BattleModeId.BossWorld, "WorldBossBattle", "LoadingWorldBoss")
{
    /// <summary>
    /// While the server has described no boss, this is the first campaign boss with 20,000,000
    /// health.
    /// </summary>
    protected override SharedBoss Boss => WorldBossConnection.CurrentBoss;

    protected override void ReportDamage(long damage) => WorldBossConnection.ReportDamage(damage);

    public override DropRules DropRules { get; } =
        new()
        {
            BossPickups = BossPickups.ShipsAndPower,
            DropsRematchShips = false,
            BossCoins = 0,
            DropsQuestItems = false,
        };

    /// <summary>Fireballs do next to nothing, because many players fight the same boss.</summary>
    public override BossRules BossRules { get; } = new() { IsDamageScored = true, FireballPercent = 0.000001f };

    public override string ExitScene => "WorldBoss";
    public override (string, string)? Title => (Localize("world_boss"), Boss.Name);

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedWorldBoss, 1);
        // Must run before the clock is added, because the clock is attached to the boss's own
        // object.
        base.LoadLevel(battle);
        battle.Boss.SharedBoss!.GameObject.Add<WorldBossClock>();
        Templates.Create("Bosses/Common/Divers");
    }
}
