namespace Vantorix.Game;

/// <summary>Keeps the health of the nexus. When it reaches 0, the ship is lost as well.</summary>
public sealed class NexusHealth : Component
{
    const int StartHealth = 3;
    const float FadeSeconds = 0.5f;

    /// <summary>Enemies below this are damaged when the nexus is restored.</summary>
    const float DangerY = -0.5f;

    static readonly Color DamageColor = Color.FromHex("#FF5A4A");

    static NexusHealth? instance;

    public Text HpText = null!;

    int hp;

    public static NexusHealth? Instance => instance.Exists() ? instance : null;

    public int Hp
    {
        get => hp;
        set
        {
            bool isDamaged = value < hp;
            Tweens.StopAll(HpText);
            HpText.Color = isDamaged ? DamageColor : Color.White;
            if (isDamaged)
                HpText.TweenColor(Color.White, FadeSeconds).Delay(FadeSeconds);
            HpText.Transform.BounceScale(new Vector2(0.4f), FadeSeconds, 4);
            hp = value;
            HpText.Value = $"{value}";
        }
    }

    protected override void Wake()
    {
        instance = this;
        Hp = StartHealth;
    }

    /// <summary>After a revival, restores the nexus and damages all enemies close to it.</summary>
    protected override void Update()
    {
        if (hp >= 1)
            return;
        bool isRevived =
            BattleManager.State == BattleManager.BattleState.Playing && TheShip.Player is { IsDead: false };
        if (!isRevived)
            return;
        Hp = StartHealth;
        BattleManager
            .AliveEnemies.FindAll(static enemy => enemy.Transform.Position.Y < DangerY)
            .ForEach(static enemy => enemy.TakePureDamage(GuardianNexus.ContactDamage));
    }

    public void TakeDamage(int damage)
    {
        if (hp < 1)
            return;
        Hp = Math.Max(0, hp - damage);
        if (hp < 1)
            PlayerShip.Instance.Die(false);
    }
}
