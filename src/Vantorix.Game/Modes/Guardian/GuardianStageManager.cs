namespace Vantorix.Game;

/// <summary>Keeps the health of the nexus. Without any left the ship is lost.</summary>
public sealed class GuardianStageManager : Component
{
    const int AtStart = 3;

    static GuardianStageManager? instance;

    public Text HpText = null!;

    int nexusHp;

    public static GuardianStageManager? Instance => instance.IsAlive() ? instance : null;

    public int NexusHp
    {
        get => nexusHp;
        set
        {
            nexusHp = value;
            HpText.Value = $"{value}";
        }
    }

    protected override void Wake()
    {
        instance = this;
        NexusHp = AtStart;
    }

    /// <summary>Whoever flies on after its loss guards a mended one.</summary>
    protected override void Update()
    {
        if (nexusHp < 1 && GameManager.state == GameManager.State.Playing && TheShip.Body is { isDie: false })
            NexusHp = AtStart;
    }

    public void NexusTakeDamage(int damage)
    {
        if (nexusHp < 1)
            return;
        NexusHp = Math.Max(0, nexusHp - damage);
        if (nexusHp < 1)
            Player.Instance.Die(false);
    }
}
