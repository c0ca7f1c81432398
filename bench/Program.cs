using BenchmarkDotNet.Running;
using Drovnik.Bench;

if (args is ["battle", ..])
    BattleMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 400);
else if (args is ["bases", ..])
    BaseMeter.Run(args.Length > 1 ? int.Parse(args[1]) : 500);
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
