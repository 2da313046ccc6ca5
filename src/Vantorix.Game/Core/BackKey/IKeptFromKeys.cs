namespace Vantorix.Game;

/// <summary>Has buttons that only a pointer presses: they pay, delete, or cannot be taken back.</summary>
public interface IKeptFromKeys
{
    bool Keeps(Button button);
}
