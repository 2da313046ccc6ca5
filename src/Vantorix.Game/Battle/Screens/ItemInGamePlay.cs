/*
 * Carries out the player's two boosters. BoomClick hits bosses at once, starts a delayed coroutine
 * for each enemy and stone it strikes, and leaves the ending to EndBoom; InviClick shows the
 * shield, which StartInvi takes down again. Both share the flag ItemManager.isInvi, and a non-null
 * corDisableShield tells EndBoom that a shield still needs it. Code that ends the shield must
 * therefore also set that handle to null.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The bomb and the shield that the player brings into a battle.</summary>
public partial class ItemInGamePlay : Component
{
    const int Explosions = 30;
    const float BombTime = 2;
    const float ShieldTime = 10;
    const float BombDamage = 1000;

    public static ItemInGamePlay? instance;

    /// <summary>
    /// An instance created here has no shield objects or label assigned, which is why the code
    /// checks them for null.
    /// </summary>
    public static ItemInGamePlay Instance =>
        instance.IsAlive() ? instance : new GameObject(nameof(ItemInGamePlay)).Add<ItemInGamePlay>();

    /// <summary>The shield around the ship, and its two looks.</summary>
    public GameObject? objShied;
    public GameObject? objShieldBasic;
    public GameObject? objShieldElemental;

    public DownTimeShield? label;

    Routine? corEndBomb;
    Routine? corDisableShield;

    protected override void Wake() => instance = this;

    static bool hasShip => Player.instanceExists && !Player.Instance.isDead;

    /// <summary>Detonates the bomb. A free one neither uses up the booster nor counts as used.</summary>
    public void BoomClick(bool isFree)
    {
        if (!hasShip)
            return;
        PlayerController.Instance.psEBomb?.Stop();
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_BOMB);
        PlayBombWave();
        CameraFollow.Instance?.ShakeCamera(new CameraFollow.CameraShakeParams());
        // The explosions start at random moments within 1.5 seconds, so they have all begun before
        // EndBoom acts at 2 seconds. They are only for show; StrikeAll deals the damage.
        for (int i = 0; i < Explosions; i++)
            StartRoutine(CreateBoom(Rng.Range(0, 1.5f)));
        StrikeAll();
        // Replaces the pending end of an earlier bomb, which would otherwise cut the
        // invulnerability short. It now lasts until 2 seconds after the latest bomb.
        StopRoutine(corEndBomb);
        corEndBomb = StartRoutine(EndBoom());
        if (isFree)
            return;
        // In survival the booster stays active after use, but the use is still counted below.
        if (!GameManager.Instance.survival)
            ItemManager.activeBoom = false;
        CountBoosterUse();
        ItemManager.isInvi = true;
        GameManager.Instance.hud?.UpdateBoosters();
    }

    static void PlayBombWave()
    {
        GameObject wave = new("Bomb wave") { Transform = { Position = Player.Instance.Transform.Position } };
        ImpactTemplates.AddParticles(wave, "BombWave", playNow: true);
        wave.Destroy(1);
    }

    void StrikeAll()
    {
        // Loops over a copy, so the collection may change while bosses take damage.
        foreach (MGBossController boss in MGBossController.instances.ToArray())
            boss.TakeDamageByBomb(GetBombDmgPerc(boss.maxHp));
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (enemy is not MGCD_EnemyHit && enemy.Get<MGBaseModule>() == null)
                StartRoutine(DestroyEnemy(Rng.Range(0f, 1), enemy));
        }
        foreach (Stone rock in GameManager.aliveStones)
            StartRoutine(DestroyStone(Rng.Range(0f, 1), rock));
    }

    static void CountBoosterUse()
    {
        AchievementManager.coutBoosterUse++;
        AchievementManager.UpdateData();
    }

    public IEnumerator CreateBoom(float delayTime)
    {
        yield return Wait.Seconds(delayTime);
        GameManager.PlayOneShotExplosion(
            "Explosion",
            new Vector2(Rng.Range(-3.4f, 3.4f), Rng.Range(-4f, 6f)),
            false,
            1
        );
    }

    public IEnumerator DestroyEnemy(float delayTime, Enemy ene)
    {
        // The enemy can die and its object be reused during the wait. A different generation
        // afterwards means that the object is no longer the one the bomb struck.
        int generation = ene.GameObject.Generation;
        yield return Wait.Seconds(delayTime);
        if (!ene.IsAlive() || !ene.GameObject.Active || ene.GameObject.Generation != generation)
            yield break;
        if (ene is { isLucky: true, hp: > 0 })
        {
            // Its health grows with the player's ship, and can exceed the damage of a bomb.
            ene.Kill();
            yield break;
        }
        float percent = GetBombDmgPerc(ene.maxHp);
        // A small boss loses a percentage of its health, as bosses do.
        float damage = ene.endurance != null ? ene.maxHp * percent / 100 : BombDamage * BombStrength;
        ene.TakeDamageByLaser(damage, percent, DamageType.Bomb, 1);
    }

    public IEnumerator DestroyStone(float delayTime, Stone ene)
    {
        int generation = ene.GameObject.Generation;
        yield return Wait.Seconds(delayTime);
        if (ene.IsAlive() && ene.GameObject.Active && ene.GameObject.Generation == generation)
            ene.TakeDamageByLaser(BombDamage * BombStrength, DamageType._NONE);
    }

    /// <summary>Ends the invulnerability after a bomb, unless a shield is still active.</summary>
    public IEnumerator EndBoom()
    {
        yield return Wait.Seconds(BombTime);
        corEndBomb = null;
        // A running shield clears the flag itself in StartInvi, so a bomb that ends earlier must
        // leave it set.
        if (corDisableShield == null)
            ItemManager.isInvi = false;
    }

    /// <summary>Damage factor from the talent and the pilots.</summary>
    static float BombStrength
    {
        get
        {
            float talentPercent = GameManager.hasInstance ? GameManager.Instance.talentBombValue : 0;
            float pilotPercent = PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_BOMB_DAMAGE];
            // The two percentages are added before they are applied: 20 and 30 give a factor of
            // 1.5.
            return 1 + (talentPercent + pilotPercent) / 100;
        }
    }

    /// <summary>
    /// Returns the percentage of a boss's health that a bomb takes. It is higher for bosses with little health.
    /// </summary>
    public static float GetBombDmgPerc(float totalHp)
    {
        const float LittleHealth = 250000;
        const int MinPercent = 4;
        // The cast drops the fraction, so above 250000 health the ratio is 0 and the result is the
        // minimum of 4 percent. With 62500 health the ratio is 4, its root 2, and the result 6
        // percent, each before the strength factor.
        int healthRatio = (int)(LittleHealth / totalHp);
        return ((int)MathF.Sqrt(healthRatio) + MinPercent) * BombStrength;
    }

    public void InviClick()
    {
        if (!hasShip)
            return;
        if (!GameManager.Instance.survival)
            ItemManager.activeInvi = false;
        CountBoosterUse();
        objShied?.SetActive(true);
        SelectShield();
        // From here the shield decides when the invulnerability ends, so the bomb's pending end is
        // cancelled.
        StopRoutine(corEndBomb);
        ItemManager.isInvi = true;
        // A second shield starts its full time anew; what was left of the first is not added.
        StopRoutine(corDisableShield);
        corDisableShield = StartRoutine(StartInvi());
        if (MGElementalShield.instance is { } element && PlayerController.Instance.shieldType != ShieldType.Basic)
            element.Activate(true);
        GameManager.Instance.hud?.UpdateBoosters();
    }

    public IEnumerator StartInvi()
    {
        // All three parts are seconds: a talent of 2 and pilots of 3 make the shield last 15.
        float duration =
            GameManager.Instance.talentShieldValue
            + PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIELD_TIME]
            + ShieldTime;
        if (label != null)
        {
            label.timeShield = duration;
            // The label may still be counting down the previous shield.
            label.ResetTime();
        }
        yield return Wait.Seconds(duration);
        // Tells a bomb that is still running that its EndBoom may clear the flag again.
        corDisableShield = null;
        ItemManager.isInvi = false;
        objShied?.SetActive(false);
        if (!GameManager.HasEnded)
            SoundManager.instance.PlaySoundFx("shield-off");
    }

    public void SelectShield()
    {
        bool isBasic = PlayerController.Instance.shieldType == ShieldType.Basic;
        objShieldBasic?.SetActive(isBasic);
        objShieldElemental?.SetActive(!isBasic);
    }

    public void ForceDeactivateShield()
    {
        StopRoutine(corDisableShield);
        // Stopping the routine skips its own cleanup, so it is repeated here. With the old handle
        // left in place, EndBoom would take the shield for active and never clear the flag.
        corDisableShield = null;
        ItemManager.isInvi = false;
        objShied?.SetActive(false);
    }

    /// <summary>
    /// The flag is static and would outlive this component, leaving the ship invulnerable.
    /// </summary>
    protected override void OnDisable() => ItemManager.isInvi = false;
}
