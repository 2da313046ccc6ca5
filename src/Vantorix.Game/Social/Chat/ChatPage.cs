namespace Vantorix.Game;

/// <summary>What a tab of the chat window shows. It is switched on and off with its tab.</summary>
public abstract class ChatPage : Component
{
    /// <summary>A red dot on its tab.</summary>
    public virtual bool HasNews => false;

    /// <summary>Called when it opens, and as long as it is open whenever somebody came, went, wrote, or was followed.</summary>
    public virtual void Refresh() { }
}
