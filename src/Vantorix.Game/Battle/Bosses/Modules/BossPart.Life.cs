using System.Collections;

namespace Vantorix.Game;

// What happens when a part appears and when the boss is removed. The boss itself is a part as well.
public partial class BossPart
{
    public readonly BossDrops BossDrops;

    /// <summary>Whether <see cref="Enemy.MaxHealth"/> is final, so that the health must not exceed it.</summary>
    bool isMaxHealthSet;

    /// <summary>Whether <see cref="RemoveBoss"/> has run in this life.</summary>
    bool isRemoved;

    public BossPart()
    {
        IsBossOrPart = true;
        BossDrops = new BossDrops(this);
    }

    protected override void OnEnable()
    {
        isRemoved = false;
        base.OnEnable();
        StartRoutine(WatchHealth());
        if (IsBoss)
            BossDrops.StartPickupDrops();
    }

    protected override void Start()
    {
        if (IsBoss)
            BeginBossFight();
        base.Start();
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

    void BeginBossFight()
    {
        if (GameContext.Instance.IsTutorial)
            GameObject.Add<TutorialBoss>();
        BattleExpertItems.Report(ExpertItemConditionId.OnBossMeet, enemy: this);
        BattlePilots.HelpAgainstBoss(this);
    }

    /// <summary>Keeps the health from falling below 0, and reports once if it exceeds its maximum.</summary>
    IEnumerator WatchHealth()
    {
        bool isReported = false;
        while (true)
        {
            if (Health < 0)
            {
                TrackedHealth = 0;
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

    /// <summary>Rewards the player and removes the boss. Further calls in the same life are ignored.</summary>
    void RemoveBoss()
    {
        if (isRemoved)
            return;
        isRemoved = true;
        BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: false, seconds: 1, distance: 0.5f);
        if (IsBoss)
            BossDrops.RewardKill();
        RemoveBossObject(hide: false, destroyDelay: 0);
        WaveTracker.Leave(this);
    }

    /// <summary>Removes the boss together with its parent object.</summary>
    /// <param name="hide">Whether the boss is hidden at once. It is then only destroyed if there is a delay.</param>
    /// <param name="destroyDelay">Seconds until the boss is destroyed.</param>
    public virtual void RemoveBossObject(bool hide, float destroyDelay)
    {
        hide |= ShouldOnlyHide;
        if (hide)
            RemovalRoot.SetActive(false);
        if (!hide || destroyDelay > 0)
            RemovalRoot.Destroy(destroyDelay);
        BattleExpertItems.Report(ExpertItemConditionId.OnBossKill, enemy: this);
    }

    internal GameObject RemovalRoot => (Transform.Parent ?? Transform).GameObject;
}
