using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The lightning that a ship with an electro bomb fires until it uses the bomb. The ship glows during that time.
/// </summary>
public sealed class ElectroBomb(PlayerController controller)
{
    const float ChainInterval = 2;
    const float DamagePerPowerLevel = 0.8f;
    const float BaseDamage = 0.5f;

    public ParticleSystem? Glow;

    float secondsToChain;

    bool IsCarried => controller.BombType == BombType.Electro && ActiveBoosters.HasBomb;

    internal void FireWhenDue()
    {
        if (IsCarried && ShipWeapon.CountDownAndRestart(ref secondsToChain, ChainInterval))
            FireChain();
    }

    /// <summary>Fires a lightning chain. It jumps further at higher power levels.</summary>
    void FireChain()
    {
        int power = controller.Power.Level;
        float damage = power * DamagePerPowerLevel + BaseDamage;
        if (BattleManager.Instance.Mode.IsTrial)
            damage *= 2;
        int jumps = Math.Clamp(power / 3, 1, 4) + 1;
        Vector2 position = controller.Transform.Position;
        ChainBullet.Spawn("ChainBullet", position, damage, jumps)?.Shoot(position, null);
    }

    /// <param name="forced">Whether the ship glows even without a bomb.</param>
    internal void UpdateGlow(bool forced) => BattleEffects.SetPlaying(Glow, IsCarried || forced);
}
