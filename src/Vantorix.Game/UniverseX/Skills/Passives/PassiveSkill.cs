using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>A skill that changes the ship's stats with its level, or reacts to events of the run.</summary>
public abstract class PassiveSkill(PassiveSkillId kind) : UniverseXSkill
{
    public sealed override Category SkillType => Category.Passive;

    public override int Id => (int)kind;

    protected static UniverseXShipStats Ship => UniverseXShipStats.Instance;
    protected static UniverseXManager Mode => UniverseXManager.Instance;

    bool isSubscribed;

    /// <summary>Shows the skill's icon on the screen.</summary>
    /// <param name="value">A number on the icon. -1 for none.</param>
    protected void Show(int value = -1)
    {
        if (SkillLevel > 0)
            UniverseXPosts.Find<UniverseXRunScreen.Post>()?.ShowPassiveSkill?.Invoke(kind, value);
    }

    /// <summary>Returns the value for the current level, or 0 at level 0.</summary>
    protected float ValueAtLevel(params ReadOnlySpan<float> values) => SkillLevel == 0 ? 0 : values[SkillLevel - 1];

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
