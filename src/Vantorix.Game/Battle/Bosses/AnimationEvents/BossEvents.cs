namespace Vantorix.Game;

/// <summary>
/// Base class of the components that receive a boss's animation events of one kind. They sit next to its
/// <see cref="BossEventReceiver"/>, which finds the targets.
/// </summary>
public abstract class BossEvents : Component
{
    BossEventReceiver? receiver;

    protected BossEventReceiver Receiver => receiver ??= Get<BossEventReceiver>()!;

    protected BossController? Boss => Receiver.Boss;
}
