/*
 * Builds the panel rows that act on a running battle, and holds the two values they share: whether
 * bombs only wound, and the number of deaths. Most actions check first that a battle or a ship is
 * present and otherwise do nothing, so their buttons can be pressed at any time. Bombs and the
 * boss button act directly on the objects found in the scene, while the drop buttons spawn pickups
 * from the pools. A second set of rows helps with level design, for example by copying the current
 * wave as text.
 */
namespace Vantorix.Game;

/// <summary>The controls for a running battle.</summary>
public sealed class BattleTools(DevPanel panel)
{
    const int DeadlyDamage = 999999;
    const float ShieldSeconds = 10;

    /// <summary>Slow-motion fuel for players who have none of their own.</summary>
    const float DefaultTimeFuel = 50;

    /// <summary>Whether bombs leave enemies and rocks with 1 health.</summary>
    public bool DoBombsOnlyWound;

    /// <summary>Number of deaths in this battle.</summary>
    public int DeathCount;

    /// <summary>
    /// The rows for deaths and the last error ignore what is typed, so they serve as displays. The
    /// number of deaths stays blank while it is 0.
    /// </summary>
    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateButtons(("Bomb", DropBomb), ("Kill boss", KillBoss), ("Shield", ActivateShield)),
            DevRow.CreateButtons(("Drop power", DropPowerUp), ("Drop super", DropSuperMode), ("Drop ship", DropShip)),
            DevRow.CreateButtons(
                ("Drop bomb", static () => DropRarePickup(BombOrShipPickup.Bonus.Bomb)),
                ("Drop strong ship", static () => DropRarePickup(BombOrShipPickup.Bonus.StrongShip))
            ),
            DevRow.CreateButtons(
                ("Super mode", panel.Ship.StartSuperMode),
                ("Evolve", panel.Ship.EvolveNow),
                ("Die", KillShip)
            ),
            DevRow.CreateSwitch("Bomb leaves 1 HP", () => DoBombsOnlyWound, on => DoBombsOnlyWound = on),
            DevRow.CreateButtons(
                ("Fill slow motion", FillSlowMotion),
                ("Items at the edge", () => SetBoosterButtonsDocked(true)),
                ("Items follow ship", () => SetBoosterButtonsDocked(false))
            ),
            DevRow.CreateTextField("Deaths", () => DeathCount > 0 ? $"{DeathCount}" : "", static _ => { }),
            DevRow.CreateTextField("Last error", () => panel.LastError, static _ => { }),
        ];

    internal static DevRow[] CreateLevelRows() =>
        [
            DevRow.CreateButtons(
                ("Draw a wave", static () => Scenes.Load(nameof(WaveSketch))),
                ("Copy wave", CopyWave),
                ("Find duplicates", static () => DevWindow.Open<DuplicatePathsWindow>())
            ),
        ];

    /// <summary>
    /// Affects the parts of the boss's current phase, and passes on the switch that decides whether
    /// they are killed or only wounded.
    /// </summary>
    public void KillBoss()
    {
        if (DevPanel.IsPlaying)
            GameObject.FindFirst<BossController>()?.KillCurrentPhaseParts(DoBombsOnlyWound);
    }

    public void DropBomb()
    {
        if (!DevPanel.IsPlaying)
            return;
        SoundManager.Instance.PlayEffect(Sounds.Bomb);
        BattleCamera.Instance?.ShakeCamera();
        // The loop runs over a copy, because damage can remove enemies from the scene. For the
        // same reason each one is checked again before it is hit: an earlier hit may have
        // destroyed it.
        foreach (Enemy enemy in GameObject.FindAll<Enemy>().ToArray())
        {
            if (!enemy.Exists())
                continue;
            // A part with an owning boss hands the hit over to that boss, which deals with all
            // parts of the phase. A part without one takes damage like any other enemy.
            if (enemy is BossPart { OwningBoss: { } boss })
                boss.KillCurrentPhaseParts(DoBombsOnlyWound);
            else
                enemy.TakePureDamage(GetBombDamage(enemy.Health));
        }
        foreach (Rock rock in GameObject.FindAll<Rock>().ToArray())
        {
            if (rock.Exists())
                rock.TakePureDamage(GetBombDamage(rock.Health));
        }
    }

    /// <summary>
    /// When bombs only wound, health 250 gives damage 249 and leaves 1. Fractions are rounded down,
    /// so 80.5 gives 79 and leaves 1.5, and an enemy at 1 takes 0.
    /// </summary>
    int GetBombDamage(float hp) => DoBombsOnlyWound ? (int)MathF.Floor(hp - 1) : DeadlyDamage;

    public void ActivateShield()
    {
        // Refusing while a shield or bomb is active keeps a second press from starting another
        // timer, which would run out separately from the first.
        if (
            !DevPanel.IsPlaying
            || CurrentBattle.IsShieldOrBombActive
            || BombAndShield.ExistingInstance is not { } items
        )
            return;
        items.Shield?.SetActive(true);
        items.ShowChosenShield();
        CurrentBattle.IsShieldOrBombActive = true;
        items.CallLater(items.DeactivateShield, ShieldSeconds);
    }

    public void KillShip()
    {
        if (DevPanel.ShipController != null)
            PlayerShip.Instance.Die(false);
    }

    public void CountDeath() => DeathCount++;

    public void DropPowerUp() => DropPickup(Pickup.PowerUp, new Vector2(GameRandom.Range(-3f, 3f), 4));

    public void DropSuperMode() => DropPickup(Pickup.SuperMode, new Vector2(0, 1));

    public void DropShip()
    {
        // The pattern also fails when there is no ship, so it covers the null check. Ships with
        // numbers above 10 get no ship pickup.
        if (DevPanel.ShipController is { CurrentShip: <= 10 })
            DropPickup(
                GameRandom.Range(Pickup.FirstShip, Pickup.FirstMergedShip + 1),
                new Vector2(GameRandom.Range(-3f, 3f), 4)
            );
    }

    /// <summary>Drops a pickup that does not occur in normal battles.</summary>
    static void DropRarePickup(BombOrShipPickup.Bonus content)
    {
        if (DevPanel.ShipController != null)
            Pools.Spawn<BombOrShipPickup>("BombOrShipPickup", new Vector2(0, 4)).Content = content;
    }

    static void DropPickup(int type, Vector2 position)
    {
        if (DevPanel.ShipController != null)
            Pools.Spawn<Pickup>("Pickup", position).SetType(type);
    }

    public void FillSlowMotion()
    {
        if (!BattleManager.HasInstance)
            return;
        // The default is stored in the booster itself, so later refills in this state start from
        // 50 too. A player who has fuel is refilled to their own amount.
        if (ActiveBoosters.SlowMotionSeconds == 0)
            ActiveBoosters.SlowMotionSeconds = DefaultTimeFuel;
        BattleManager.Instance.Hud?.SlowMotionFuel?.SetActive(true);
        BattleManager.Instance.SlowMotion.FuelSeconds = ActiveBoosters.SlowMotionSeconds;
    }

    /// <summary>Copies the current enemies and rocks in the format of the level files.</summary>
    static void CopyWave()
    {
        // Both lists are copied once, so the text on the clipboard and the numbers in the message
        // describe the same objects.
        Enemy[] enemies = [.. Battlefield.Enemies];
        Rock[] rocks = [.. GameObject.FindAll<Rock>()];
        // Wave and level are raised to at least 1, so that a strength can be looked up even
        // without a level manager or a chosen level.
        int wave = LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 1;
        Input.Clipboard = LevelWriter.FormatCurrentWave(
            enemies,
            rocks,
            LevelLibrary.GetStrength(Math.Max(1, CurrentBattle.Level), wave)
        );
        ToastManager.Instance.Show($"Copied {enemies.Length} enemies and {rocks.Length} rocks to the clipboard");
    }

    public void SetBoosterButtonsDocked(bool docked)
    {
        if (BattleManager.HasInstance)
            BattleManager.Instance.Hud?.SetButtonsDocked(docked);
    }
}
