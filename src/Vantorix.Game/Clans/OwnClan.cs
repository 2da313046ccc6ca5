using System.Collections;

namespace Vantorix.Game;

/// <summary>The clan on the own card, which is known where no server can be asked, too.</summary>
public static class OwnClan
{
    const string NameKey = "ClanName", EmblemKey = "ClanAvatar";
    const float SecondsToRead = 3;

    /// <summary>Empty for who is in none.</summary>
    public static string Name => MGEncryptedData.GetString(NameKey);

    public static int Emblem => MGEncryptedData.GetInt(EmblemKey);

    /// <summary>True if it is another one than before.</summary>
    public static bool Sign(string name, int emblem)
    {
        bool isOther = name != Name;
        if (!isOther && MGEncryptedData.GetInt(EmblemKey) == emblem)
            return false;
        MGEncryptedData.SetString(NameKey, name);
        MGEncryptedData.SetInt(EmblemKey, emblem);
        MGEncryptedData.Save(false);
        if (!isOther)
            return false;
        // The talk and the battles of the old one are nobody's business here.
        PublicTalk.Clan.Forget();
        PublicTalk.Clan.Read();
        ClanMatches.Read();
        return true;
    }

    /// <summary>Others have let the player in, or removed him. Wherever he is, he reads it once, and after a battle. False if it was known.</summary>
    public static bool Hear(string name, int emblem)
    {
        string before = Name;
        if (!Sign(name, emblem))
            return false;
        MGRoutineHost.StartCor(Tell(name == "" ? Say("clan_removed", Text.Escape(before)) : Say("clan_welcome", Text.Escape(name))));
        MailHome.CheckNoti();
        ClanHomeManager.ReadAgain();
        return true;
    }

    static IEnumerator Tell(string words)
    {
        yield return Wait.Until(static () => !GameManager.hasInstance);
        ToastManager.instance.ShowInTurn(words, SecondsToRead);
    }
}
