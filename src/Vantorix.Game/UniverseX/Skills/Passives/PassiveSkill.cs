using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>A skill that changes the ship's stats with its level, or reacts to events of the run.</summary>
public abstract class PassiveSkill(PassiveSkillId id) : UniverseXSkill
{
    public sealed override SkillCategory Category => SkillCategory.Passive;

    public override int Id => (int)id;

    protected static UniverseXShipStats Ship => UniverseXShipStats.Instance;
    protected static UniverseXManager Mode => UniverseXManager.Instance;

    bool isSubscribed;

    /// <summary>Shows the skill's icon on the screen, with a number if there is one.</summary>
    protected void ShowIcon(int? number = null)
    {
        if (SkillLevel > 0)
            UniverseXRunScreen.Instance?.Animations.ShowSkill(id, number);
    }

    /// <summary>Returns the value for the current level, or 0 at level 0.</summary>
    protected float GetValueAtLevel(params ReadOnlySpan<float> values) => SkillLevel == 0 ? 0 : values[SkillLevel - 1];

    public sealed override void StartSkill()
    {
        if (isSubscribed)
            return;
        isSubscribed = true;
        SubscribeToEvents();
    }

    public override void Stop()
    {
        if (!isSubscribed)
            return;
        isSubscribed = false;
        UnsubscribeFromEvents();
    }

    protected virtual void SubscribeToEvents() { }

    protected virtual void UnsubscribeFromEvents() { }
}
