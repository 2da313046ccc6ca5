namespace Vantorix.Game;

/// <summary>For templates: whatever lies below pays, gives away or cannot be taken back, though its buttons look like any way on.</summary>
public sealed class ForHands : Component, IKeptFromKeys
{
    bool IKeptFromKeys.Keeps(Button button) => true;
}
