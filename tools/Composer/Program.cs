using Drovnik.Composer;

// Writes the sounds that the game ships as files: dotnet run --project tools/Composer
string folder = args.Length > 0 ? args[0] : "src/Game/Assets/Drovnik/Audio";
foreach ((string name, Func<Take> compose) in Score.All)
{
    Take take = compose();
    string path = Path.Combine(folder, name + ".wav");
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    File.WriteAllBytes(path, WavFile.Write(take.Finish(), 1, Take.Rate));
    Console.WriteLine($"{name}: {take.Seconds:F2} s");
}
