/*
 * Keeps the nexus health and shows each change in the text through the NexusHp setter.
 * NexusTakeDamage lowers it and makes the player die when it reaches 0. Update then waits until
 * the player is alive again in the Playing state, refills the health and damages the enemies below
 * DangerY.
 */
namespace Vantorix.Game;

/// <summary>Keeps the health of the nexus. When it reaches 0, the ship is lost as well.</summary>
public sealed class GuardianStageManager : Component
{
    const int StartHealth = 3;
    const float FadeSeconds = 0.5f;
    const float DangerY = -0.5f;

    static readonly Color DamageColor = Color.Hex("#FF5A4A");

    static GuardianStageManager? instance;

    public Text HpText = null!;

    int nexusHp;

    public static GuardianStageManager? Instance => instance.IsAlive() ? instance : null;

    public int NexusHp
    {
        get => nexusHp;
        set
        {
            Tweens.KillAll(HpText);
            // Compares with the old health, so nexusHp may only be assigned further down. Going
            // from 3 to 2 flashes red, while the first set in Wake, from 0 to 3, stays white.
            HpText.Color = value < nexusHp ? DamageColor : Color.White;
            if (value < nexusHp)
                HpText.TweenColor(Color.White, FadeSeconds).Delay(FadeSeconds);
            HpText.Transform.PunchScale(new Vector2(0.4f), FadeSeconds, 4);
            nexusHp = value;
            HpText.Value = $"{value}";
        }
    }

    protected override void Wake()
    {
        instance = this;
        NexusHp = StartHealth;
    }

    /// <summary>After a revival, restores the nexus and damages all enemies close to it.</summary>
    protected override void Update()
    {
        if (nexusHp >= 1 || GameManager.state != GameManager.State.Playing || TheShip.Player is not { isDead: false })
            return;
        NexusHp = StartHealth;
        GameManager
            .aliveEnemies.FindAll(static enemy => enemy.Transform.Position.Y < DangerY)
            .ForEach(static enemy => enemy.TakePureDamage(GuardianNexus.ContactDamage));
    }

    public void NexusTakeDamage(int damage)
    {
        // Hits on a nexus already at 0 are ignored, so Die is not called again before a refill.
        if (nexusHp < 1)
            return;
        NexusHp = Math.Max(0, nexusHp - damage);
        if (nexusHp < 1)
            Player.Instance.Die(false);
    }
}
