using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>Changes the ship when its level changes, or when something happens in the run.</summary>
public abstract class PassiveSkill(PASSIVE_SKILL kind) : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.PASSIVE;

    public override int Id => (int)kind;

    protected static ShipStatsManager Ship => ShipStatsManager.Instance;
    protected static UniverseXManager Mode => UniverseXManager.Instance;

    bool isFollowing;

    /// <summary>Its sign on the screen, with a number or (-1) without.</summary>
    protected void Show(int value = -1)
    {
        if (SkillLevel > 0)
            UniverseXEvent.ReadPost<UIUniverseXGameplay.Post>()?.UpdatePassiveSkill?.Invoke(kind, value);
    }

    /// <summary>The value of its level, nothing at level 0.</summary>
    protected float ByLevel(params ReadOnlySpan<float> values) => SkillLevel == 0 ? 0 : values[SkillLevel - 1];

    public sealed override void SkillExecute()
    {
        if (isFollowing)
            return;
        isFollowing = true;
        Follow();
    }

    public override void Stop()
    {
        if (!isFollowing)
            return;
        isFollowing = false;
        Unfollow();
    }

    /// <summary>From now on it hears of what it waits for.</summary>
    protected virtual void Follow() { }

    protected virtual void Unfollow() { }
}
