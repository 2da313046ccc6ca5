using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// With two of its skins, ship 8's shield collects the damage dealt while it is up and releases it as an explosion.
/// </summary>
public sealed class ShieldCharge(PlayerShip ship)
{
    /// <summary>Damage that fills the bar, for each power level.</summary>
    const float DamagePerPower = 300;

    /// <summary>Share of the bar that each kill adds.</summary>
    const float ChargePerKill = 0.15f;

    /// <summary>Share of the collected damage that the explosion deals.</summary>
    const float ExplosionDamageShare = 0.015f;

    /// <summary>How long before the end of the shield the explosion comes.</summary>
    const float ExplosionSecondsBeforeEnd = 0.05f;

    /// <summary>Duration of the closing animation, which ends with the explosion.</summary>
    const float CloseSeconds = 0.2f;

    /// <summary>The text shows the collected damage with this factor. Larger numbers look more powerful.</summary>
    const double ShownDamageFactor = 33.33;

    public Animator? Animator;
    public ArcBar? Bar;
    public ParticleSystem? Effect;
    public Text? Text;
    public Text? FullText;
    public GameObject? FullMarker;
    public string? ExplosionTemplate;

    /// <summary>Damage dealt since the shield went up.</summary>
    double collectedDamage;
    Routine? routine;

    /// <param name="damageBefore">Total damage of the battle when the shield went up.</param>
    internal void Start(float shieldSeconds, double damageBefore)
    {
        if (Animator == null)
            return;
        Animator.GameObject.SetActive(true);
        Animator.Play("Open");
        ship.StopRoutine(routine);
        routine = ship.StartRoutine(Charge(shieldSeconds, damageBefore));
    }

    internal void Hide() => Animator?.GameObject.SetActive(false);

    /// <summary>Shows the growing charge while the shield is up, and releases it just before its end.</summary>
    IEnumerator Charge(float shieldSeconds, double damageBefore)
    {
        GameObject display = Animator!.GameObject;
        double endTime = Time.Now + shieldSeconds;
        int killsBefore = Battlefield.TotalKills;
        while (ship.Shields.Ship8Shield is { IsActiveSelf: true } && display.IsActiveSelf)
        {
            collectedDamage = Battlefield.TotalDamage - damageBefore;
            float killCharge = ChargePerKill * (Battlefield.TotalKills - killsBefore);
            float requiredDamage = DamagePerPower * (ship.Controller.Power.Level + 1);
            float charge = (float)Math.Clamp(killCharge + collectedDamage / requiredDamage, 0, 1);
            Show(charge);
            double secondsLeft = endTime - Time.Now;
            bool shouldClose = secondsLeft <= ExplosionSecondsBeforeEnd + CloseSeconds;
            if (shouldClose && Animator.State != "Close")
                Animator.Play("Close");
            if (secondsLeft <= ExplosionSecondsBeforeEnd)
            {
                display.SetActive(false);
                Explode(charge);
                yield break;
            }
            yield return null;
        }
    }

    /// <param name="charge">From 0 to 1.</param>
    void Show(float charge)
    {
        float size = 1 + charge;
        if (Effect != null)
            Effect.Transform.LocalScale = new(size);
        if (Bar != null)
        {
            Bar.Progress = charge;
            Bar.Transform.LocalScale = new(size);
        }
        bool isFull = charge >= 1;
        double shownDamage = collectedDamage * ShownDamageFactor;
        if (Text != null)
            Text.Value = isFull ? Localize("battle_shield_charged") : FormatRounded(shownDamage);
        // The explosion of a full charge hits enemies near its centre twice.
        if (FullText != null)
            FullText.Value = isFull ? FormatRounded(shownDamage * 2) : "";
        FullMarker?.SetActive(isFull);
    }

    static string FormatRounded(double number) => number.ToString("F0", CultureInfo.InvariantCulture);

    /// <summary>The fuller the charge, the larger the explosion. That of a full charge also destroys bullets.</summary>
    /// <param name="charge">From 0 to 1.</param>
    void Explode(float charge)
    {
        if (collectedDamage <= 1 || ExplosionTemplate == null)
            return;
        bool isFull = charge >= 1;
        GrowingExplosion explosion = Pools.Spawn<GrowingExplosion>(ExplosionTemplate, ship.Transform.Position);
        explosion.Transform.LocalScale = new(charge * 0.6f + 0.6f);
        if (explosion.Bullet != null)
        {
            explosion.Bullet.Damage = (float)collectedDamage * ExplosionDamageShare;
            explosion.Bullet.CanDestroyEnemyBullets = isFull;
        }
        explosion.CenterBullet?.GameObject.SetActive(isFull);
        explosion.CenterEffect?.GameObject.SetActive(isFull);
        ship.Protection.ExtendInvulnerability(isFull ? 1 : 0.5f);
        if (isFull)
            BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: false, seconds: 0.2f);
        explosion.Explode();
    }
}
