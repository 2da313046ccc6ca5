using System.Collections;

namespace Vantorix.Game;

/// <summary>Holds one egg at a boss, and grows a new one soon after it has dropped.</summary>
public class EggSlot : Component
{
    public string[] EggTemplates = [];
    public float GrowthDelay = 0.5f;
    public Egg? HeldEgg;
    public EggNest? Nest;

    protected override void OnEnable() => StartGrowing();

    public void StartGrowing()
    {
        if (HeldEgg == null)
            StartRoutine(Grow());
    }

    IEnumerator Grow()
    {
        yield return Wait.Seconds(GrowthDelay);
        HeldEgg = Pools.Spawn<Egg>(EggTemplates.GetRandomElement(), Transform.Position, Transform.Rotation, Transform);
        HeldEgg.Transform.LocalScale = new Vector2(0.2f);
        HeldEgg.Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack);
        Nest?.RipeSlots.AddDistinct(this);
    }

    public void DropEgg()
    {
        if (HeldEgg is not { } egg)
            return;
        egg.Transform.SetParent(null);
        egg.Nest = Nest;
        egg.Drop();
        HeldEgg = null;
        Nest?.RipeSlots.Remove(this);
        StartGrowing();
    }

    /// <summary>An egg that has not dropped disappears with the boss.</summary>
    protected override void OnDisable()
    {
        if (HeldEgg is { } egg && egg.Exists())
            BattlePool.Despawn(egg.Transform);
        HeldEgg = null;
        Nest?.RipeSlots.Remove(this);
    }
}
