using System.Collections;

namespace Vantorix.Game;

// What happens when a part appears, and while it lives.
public partial class BossPart
{
    /// <summary>What drops from the part when it is hit, and from the boss itself when it is defeated.</summary>
    public readonly BossDrops BossDrops;

    /// <summary>Whether <see cref="Enemy.MaxHealth"/> is final, so that the health must not exceed it.</summary>
    bool isMaxHealthSet;

    public BossPart()
    {
        IsBossOrPart = true;
        BossDrops = new BossDrops(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        StartRoutine(WatchHealth());
    }

    protected override void Start()
    {
        BeginLife();
        Shield.StartCycle();
        if (!isMaxHealthSet)
        {
            MaxHealth = Health;
            isMaxHealthSet = true;
        }
        BossDrops.StartDroneDrops();
        foreach (BossPart child in ChildParts)
            child.ParentPart = this;
        HitBox ??= Get<Collider>();
    }

    /// <summary>Keeps the health from falling below 0, and reports once if it exceeds its maximum.</summary>
    IEnumerator WatchHealth()
    {
        bool isReported = false;
        while (true)
        {
            if (Health < 0)
            {
                SetHealth(0);
            }
            else if (Health > MaxHealth && isMaxHealthSet && !isReported)
            {
                isReported = true;
                string boss = Transform.Root.GameObject.Name;
                Log.Warning($"{Name} of {boss} has {Health} health, which is more than its maximum of {MaxHealth}.");
            }
            yield return null;
        }
    }

    /// <summary>Only the boss itself gains health, and shares it with its parts.</summary>
    protected override void AddMatchHealth(float gain) { }

    internal override void OnHit() => BossDrops.DropDroneIfDue();

    /// <summary>Does nothing, because a part stays until it is killed.</summary>
    public override void Despawn() { }

    protected override void RemoveAfterDeath() => Defeat();
}
