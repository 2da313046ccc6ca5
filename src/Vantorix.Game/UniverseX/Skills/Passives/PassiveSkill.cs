using static Vantorix.Game.CONSTANTS;

namespace Vantorix.Game;

/// <summary>A skill that changes the ship's stats with its level, or reacts to events of the run.</summary>
public abstract class PassiveSkill(PASSIVE_SKILL kind) : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.PASSIVE;

    public override int Id => (int)kind;

    protected static ShipStatsManager Ship => ShipStatsManager.Instance;
    protected static UniverseXManager Mode => UniverseXManager.Instance;

    bool isFollowing;

    /// <summary>Shows the skill's icon on the screen, with a number unless that is -1.</summary>
    protected void Show(int value = -1)
    {
        if (SkillLevel > 0)
            UniverseXEvent.ReadPost<UIUniverseXGameplay.Post>()?.UpdatePassiveSkill?.Invoke(kind, value);
    }

    /// <summary>Returns the value for the current level, or 0 at level 0.</summary>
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

    /// <summary>Subscribes to the events to which the skill reacts.</summary>
    protected virtual void Follow() { }

    protected virtual void Unfollow() { }
}
