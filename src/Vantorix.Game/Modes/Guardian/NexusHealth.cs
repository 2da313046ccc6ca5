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

    public Text HealthText = null!;

    int health;

    public static NexusHealth? Instance => instance.Exists() ? instance : null;

    public int Health
    {
        get => health;
        set
        {
            ShowChange(isDamaged: value < health);
            health = value;
            HealthText.Value = $"{value}";
        }
    }

    protected override void Wake()
    {
        instance = this;
        Health = StartHealth;
    }

    protected override void Update()
    {
        bool isShipAlive = BattleManager.State == BattleState.Playing && TheShip.Player is { IsDead: false };
        if (health < 1 && isShipAlive)
            RestoreAfterRevival();
    }

    /// <summary>Lets the text flash red after damage, and bounce after every change.</summary>
    void ShowChange(bool isDamaged)
    {
        Tweens.StopAll(HealthText);
        HealthText.Color = isDamaged ? DamageColor : Color.White;
        if (isDamaged)
            HealthText.TweenColor(Color.White, FadeSeconds).Delay(FadeSeconds);
        HealthText.Transform.BounceScale(new Vector2(0.4f), FadeSeconds, 4);
    }

    /// <summary>Restores the nexus together with the ship, and damages all enemies close to it.</summary>
    void RestoreAfterRevival()
    {
        Health = StartHealth;
        Battlefield
            .Enemies.FindAll(static enemy => enemy.Transform.Position.Y < DangerY)
            .ForEach(static enemy => enemy.TakePureDamage(GuardianNexus.ContactDamage));
    }

    public void TakeDamage(int damage)
    {
        if (health < 1)
            return;
        Health = Math.Max(0, health - damage);
        if (health < 1)
            PlayerShip.Instance.Die(forced: false);
    }
}
