namespace Vantorix.Game;

/// <summary>The number of mails that the player has not read.</summary>
public static class UnreadMail
{
    public static int PersonalCount;
    public static int GlobalCount;
}
