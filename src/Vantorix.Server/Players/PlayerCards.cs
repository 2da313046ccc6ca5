using System.Globalization;

namespace Vantorix.Server;

/// <summary>Public cards of all players, real and simulated.</summary>
public sealed class PlayerCards(Store store, SimulatedPlayers rivals, ClanBook clans)
{
    /// <summary>Points for all waves of all endless stages.</summary>
    public const int MostEndlessPoints = 1_860;

    public const int TopLevel = 180;

    const int LongestName = 30;
    const int MostStars = 4 * TopLevel;

    /// <summary>Far more than any player can reach, and small enough that no sum of them overflows.</summary>
    const int MostPower = 100_000_000;
    const int MaxValue = 100_000;

    bool hasSetClans;

    public UserScore? Find(string id)
    {
        if (!hasSetClans)
            clans.SetClanOnCards();
        hasSetClans = true;
        return rivals.Find(id)?.Card ?? store.Find<UserScore>(id);
    }

    /// <summary>Name that games send if the player has not chosen one.</summary>
    const string Nameless = "---";

    /// <summary>Returns the player's name, or an empty text if he has none.</summary>
    public string NameOf(string id) => Find(id)?.n is { } name and not Nameless ? name : "";

    /// <summary>Stores the card that a game sends for its player, limited to possible values.</summary>
    public UserScore Put(string id, UserScore told, UserScore? before)
    {
        told.k = id;
        told.n = CleanName(told.n, LongestName);
        ClanInfo? clan = before == null ? clans.Find(clans.Mate(id).member.clanId)?.info : null;
        told.clanName = before?.clanName ?? clan?.name ?? "";
        told.clanAvatar = before?.clanAvatar ?? clan?.avatar ?? 0;
        // The country becomes part of a leaderboard's name. Allow only letters, because other leaderboards have digits
        // or symbols in their names.
        told.idCountry = told.idCountry.Length <= 8 && told.idCountry.All(char.IsAsciiLetter) ? told.idCountry : "";
        told.c = Math.Clamp(told.c, 0, TopLevel);
        told.d = Math.Clamp(told.d, 0, MostStars);
        told.b = Math.Clamp(told.b, 0, MostEndlessPoints);
        told.winRate = Math.Clamp(told.winRate, 0, 100);
        told.a = User.ScoreOf(told.c, told.d, told.b);
        (told.isPro, told.proTitle, told.weight) = (before is { isPro: true }, before?.proTitle ?? "", told.a);
        // These account details are private, and their length is not limited.
        told.uf = null;
        (told.e, told.f, told.g) = (
            Math.Clamp(told.e, 0, MostPower),
            Math.Clamp(told.f, 0, MostPower),
            Math.Clamp(told.g, 0, MostPower)
        );
        (told.h, told.vip, told.userLv, told.br, told.lastSeasonTitle) = (
            ClampValue(told.h),
            ClampValue(told.vip),
            ClampValue(told.userLv),
            ClampValue(told.br),
            ClampValue(told.lastSeasonTitle)
        );
        (told.fvShip, told.fvShipSkin, told.fvWings, told.offlineAvatar) = (
            ClampValue(told.fvShip),
            ClampValue(told.fvShipSkin),
            ClampValue(told.fvWings),
            ClampValue(told.offlineAvatar)
        );
        (told.pu, told.pl, told.pu1, told.pu2) = (
            ClampValue(told.pu),
            ClampValue(told.pl),
            ClampValue(told.pu1),
            ClampValue(told.pu2)
        );
        told.listEvolve = Fit(told.listEvolve, 14);
        told.listDroneSkin = Fit(told.listDroneSkin, 10);
        told.listExpertItem = Fit(told.listExpertItem, 24);
        told.listTalentLevel = Fit(told.listTalentLevel, 13);
        told.ns = Fit(told.ns, 4);
        told.co = Fit(told.co, 14);
        store.Put(id, told);
        return told;
    }

    /// <summary>Sets the title on a player's card. An empty text removes it.</summary>
    public bool SetTitle(string id, string title)
    {
        if (store.Find<UserScore>(id) is not { } card)
            return false;
        card.proTitle = CleanName(title, LongestName);
        card.isPro = card.proTitle != "";
        store.Put(id, card);
        return true;
    }

    static int[] Fit(int[] values, int length)
    {
        Array.Resize(ref values, length);
        return Array.ConvertAll(values, ClampValue);
    }

    /// <summary>Limits a value. Negative numbers stand for none.</summary>
    static int ClampValue(int told) => Math.Clamp(told, -1, MaxValue);

    /// <summary>Some languages combine several characters into one visible letter.</summary>
    const int CharsPerLetter = 4;

    /// <summary>Cleans the name of a player or clan: one line without tags and hidden characters.</summary>
    /// <param name="longest">In visible letters, as the input fields count them.</param>
    public static string CleanName(string text, int longest) =>
        Cut(PlainWords.Name(text, CharsPerLetter * longest), longest);

    /// <summary>
    /// Cleans a message between players. Tags are kept, because games show such messages as plain text.
    /// </summary>
    /// <param name="longest">In visible letters, as the input fields count them.</param>
    public static string CleanMessage(string text, int longest) =>
        Cut(PlainWords.Of(text, CharsPerLetter * longest), longest);

    static string Cut(string clean, int longest) =>
        Fits(clean, longest) ? clean : new StringInfo(clean).SubstringByTextElements(0, longest);

    public static bool Fits(string text, int longest) =>
        text.Length <= CharsPerLetter * longest && new StringInfo(text).LengthInTextElements <= longest;
}
