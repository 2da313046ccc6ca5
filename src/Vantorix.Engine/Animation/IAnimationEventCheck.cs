namespace Vantorix.Engine;

/// <summary>
/// A component that can check the arguments of its animation events before they happen. <see cref="DataCheck"/> asks
/// it.
/// </summary>
public interface IAnimationEventCheck
{
    /// <summary>Returns what is wrong with the event's argument, or null.</summary>
    string? FindMistake(AnimationEvent animationEvent);
}
