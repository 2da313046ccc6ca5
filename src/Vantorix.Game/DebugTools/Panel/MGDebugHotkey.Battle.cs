/*
 * Cheats that act on the running battle: killing enemies, shielding or killing the player,
 * dropping pickups, filling slow motion and copying the current wave. Each action first checks
 * that what it needs exists, such as a battle, a ship or the game manager, because the panel can
 * be used at other times too. The bomb and the boss kill share bombTo1HP, which decides whether
 * targets die or stay barely alive. Pickups pass through Drop or DropRarePickup, which take an
 * object from the pool and then set its type.
 */
namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>
    /// The damage that BombDamage returns while bombTo1HP is off, whatever health the target has.
    /// </summary>
    const int DeadlyDamage = 999999;
    const float ShieldTime = 10;

    /// <summary>Slow-motion fuel for players who have none of their own.</summary>
    const float DefaultTimeFuel = 50;

    /// <summary>Whether bombs leave enemies and rocks with 1 health.</summary>
    public bool bombTo1HP;

    /// <summary>Number of deaths in this battle, and the last error.</summary>
    public string txtDeaths = "";
    public string txtError = "";

    public void KillBoss()
    {
        // The battle may have no boss, in which case the null check makes this a no-op. The flag
        // is handed on so that the boss controller applies the same choice as the bomb.
        if (IsPlaying)
            GameObject.FindFirst<MGBossController>()?.KillCurrentPhase(bombTo1HP);
    }

    public void DropBomb()
    {
        if (!IsPlaying)
            return;
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_BOMB);
        CameraFollow.Instance?.ShakeCamera(new CameraFollow.CameraShakeParams());
        // Loops over a copy, since a hit can remove enemies from the game while the loop is still
        // running.
        foreach (Enemy enemy in GameObject.FindAll<Enemy>().ToArray())
        {
            // An enemy in the copy may have died since it was made, for example through an earlier
            // hit in this loop.
            if (!enemy.IsAlive())
                continue;
            // A module that belongs to a boss is not damaged itself. Its controller ends the
            // current phase instead, so the boss goes through its own phase logic. Modules without
            // a controller are treated like other enemies.
            if (enemy is MGBaseModule { parentBossController: { } boss })
                boss.KillCurrentPhase(bombTo1HP);
            else
                enemy.TakePureDamage(BombDamage(enemy.hp));
        }
        foreach (Stone rock in GameObject.FindAll<Stone>().ToArray())
        {
            if (rock.IsAlive())
                rock.TakePureDamage(BombDamage(rock.hp));
        }
    }

    /// <summary>
    /// With bombTo1HP on, the damage is the health minus 1, rounded down: 10 health gives 9 damage,
    /// and 10.5 also gives 9, which leaves 1.5. Rounding down keeps the remainder from falling
    /// below 1.
    /// </summary>
    int BombDamage(float hp) => bombTo1HP ? (int)MathF.Floor(hp - 1) : DeadlyDamage;

    public void Shield()
    {
        // An active shield blocks a second one, so no second switch-off is scheduled that could
        // end a later shield early. All checks come before the first change, so isInvi is not set
        // when there is no item manager in play to end the shield.
        if (!IsPlaying || ItemManager.isInvi || ItemInGamePlay.instance is not { } items)
            return;
        items.objShied?.SetActive(true);
        items.SelectShield();
        ItemManager.isInvi = true;
        // The shield has no other timer here: this delayed call is what ends it after ShieldTime.
        items.Invoke(items.ForceDeactivateShield, ShieldTime);
    }

    public void Suicide()
    {
        if (Ship != null)
            Player.Instance.Die(false);
    }

    /// <summary>
    /// The text itself is the counter: "2" becomes "3", and text that is not a number counts as 0,
    /// so the next death gives "1".
    /// </summary>
    public void CountDeath() => txtDeaths = $"{ParseNumberOr(txtDeaths, 0) + 1}";

    public void OnDropPower() => Drop(BonusController.BULLET_ITEM_INDEX, new Vector2(Rng.Range(-3f, 3f), 4));

    public void OnDropSuper() => Drop(BonusController.SUPER_ITEM_INDEX, new Vector2(0, 1));

    public void OnDropShipMerge()
    {
        // The pattern also fails without a ship. Ships whose typeBull is above ShipIndex.Ship10
        // get no drop. The + 1 brings SHIP_11_INDEX within reach of an exclusive upper bound.
        if (Ship is { typeBull: <= ShipIndex.Ship10 })
            Drop(
                Rng.Range(BonusController.SHIP_1_INDEX, BonusController.SHIP_11_INDEX + 1),
                new Vector2(Rng.Range(-3f, 3f), 4)
            );
    }

    /// <summary>Drops a pickup that does not occur in normal battles.</summary>
    static void DropRarePickup(int type)
    {
        if (Ship != null)
            Pools.Spawn<BonusBomb>("BonusBomb", new Vector2(0, 4)).type = type;
    }

    /// <summary>
    /// The type is set after spawning because a pooled object may still carry the type of its
    /// previous use.
    /// </summary>
    static void Drop(int type, Vector2 position)
    {
        if (Ship != null)
            Pools.Spawn<BonusController>("Bonus", position).SetType(type);
    }

    public void OnClickTimeFuel()
    {
        if (!GameManager.hasInstance)
            return;
        // Must come before the fill below, which copies the maximum: with a maximum of 0 the tank
        // would stay empty.
        if (ItemManager.maxTimeFuel == 0)
            ItemManager.maxTimeFuel = DefaultTimeFuel;
        GameManager.Instance.hud?.timeFuelContainer?.SetActive(true);
        GameManager.Instance.timeFuel = ItemManager.maxTimeFuel;
    }

    /// <summary>Copies the current enemies and rocks in the format of the level files.</summary>
    static void CopyWave()
    {
        Enemy[] enemies = [.. GameManager.aliveEnemies];
        Stone[] rocks = [.. GameObject.FindAll<Stone>()];
        // Level and wave are raised to at least 1, so the strength lookup also gets usable numbers
        // outside a normal level, where there may be no LevelManager.
        int wave = LevelManager.instanceExists ? Math.Max(1, LevelManager.Instance.countWave) : 1;
        Input.Clipboard = LevelWriter.WriteCurrentWave(
            enemies,
            rocks,
            LevelLibrary.Strength(Math.Max(1, GameManager.levelScene), wave)
        );
        ToastManager.instance.Show($"Copied {enemies.Length} enemies and {rocks.Length} rocks to the clipboard");
    }

    /// <summary>
    /// Any number other than 0 docks the item buttons. The panel's buttons pass 1 for the edge and
    /// 0 for following the ship.
    /// </summary>
    public void OnSwitchDockItems(int docked)
    {
        if (GameManager.hasInstance)
            GameManager.Instance.hud?.SetItemButtonAnchor(docked != 0);
    }
}
