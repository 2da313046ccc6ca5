namespace Vantorix.Game;

/// <summary>The content of one tab of the chat window. It is active while its tab is.</summary>
public abstract class ChatPage : Component
{
    /// <summary>Whether the tab has a red dot.</summary>
    public virtual bool HasNews => false;

    /// <summary>
    /// Called when the page opens. While it is open, also called whenever somebody logs in or out, writes, or is
    /// followed.
    /// </summary>
    public virtual void Refresh() { }
}
