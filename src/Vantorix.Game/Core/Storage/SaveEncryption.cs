using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>Encrypts the player's data with AES in CBC mode, written as Base64.</summary>
public static class SaveEncryption
{
    public static string Encrypt(string plainText)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        using Aes aes = CreateCipher();
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), StoreSettings.Current.Vector));
    }

    /// <summary>Returns null if the text was not written by <see cref="Encrypt"/> with the same key.</summary>
    /// <param name="resetOnError">Whether to delete the player's data if the text cannot be read.</param>
    public static string? Decrypt(string cipherText, bool resetOnError = false)
    {
        try
        {
            using Aes aes = CreateCipher();
            byte[] plain = aes.DecryptCbc(Convert.FromBase64String(cipherText), StoreSettings.Current.Vector);
            return Encoding.UTF8.GetString(plain).TrimStart('\uFEFF');
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            if (resetOnError)
                SaveData.DeleteAndSaveAtOnce();
            return null;
        }
    }

    static Aes CreateCipher()
    {
        Aes aes = Aes.Create();
        aes.Key = StoreSettings.Current.Key;
        return aes;
    }
}
